/*
 * Shows the places of a package and reacts to each new reservation in the store. An effect passes
 * the reservation to followReservation, which either opens the modal for the first place that has
 * evenings or lets checkSeats decide whether to request seats. Taps reach the same modal through
 * chooseEvent and edit. While it is open, settledReservation holds back newer reservations, so no
 * request goes out until it closes. The statuses signal carries the outcome of the checks and of
 * failed requests.
 */
import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendar, close, logoEuro, people, sync } from 'ionicons/icons';
import { injectChoosePriceCategory } from '@app/catalogue/choose-price-category';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventItem, PackageId, PackageItem, PackageItemId, PackageReservation } from '@app/core/records';
import { PackageItemType, ReservationErrorCode, toPlainText, uniqueBy } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { injectSelect } from '@app/store/inject-select';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PackageActions } from '@app/store/package/package.actions';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { BookingStep } from '../package-reservation-container/booking-steps';
import { PackageReservationProvider } from '../package-reservation.provider';
import { personCount } from '../person-count';
import type { FlowPage } from '../selection-flow/flow-step';
import type { FlowOptions } from '../selection-flow/package-reservation-selection-flow.component';
import { PackageReservationSelectionFlowComponent } from '../selection-flow/package-reservation-selection-flow.component';
import { PackageSelectEventsItemComponent } from '../slot-card/package-select-events-item.component';
import { checkSeats } from './check-seats';
import type { EditOption } from './edit-options';
import { editOptions } from './edit-options';
import type { PackageSelectionItem, SlotStatus } from './slot';
import { hasEvenings } from './slot';

type Reservation = PackageReservation | null | undefined;

/** The second step of booking a package: its evenings, and the seats for each. */
@Component({
  selector: 'qz-page-package-select-slots',
  imports: [IonButton, PackageSelectEventsItemComponent, TitleComponent, TranslatePipe],
  templateUrl: './package-select-slots.component.html',
  styleUrl: './package-select-slots.component.css',
})
export class PackageSelectSlotsComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly translate = inject(TranslateService);
  private readonly text = injectText();
  private readonly actionSheets = inject(ActionSheetController);
  private readonly modalController = inject(ModalController);
  private readonly reservationProvider = inject(PackageReservationProvider);
  private readonly choosePriceCategory = injectChoosePriceCategory();
  /** What the organiser writes about a package is in German only. */
  private readonly isGerman = this.translate.getCurrentLang() === 'de';

  readonly packageId = input.required<PackageId>();
  /** The step that is shown. */
  readonly activeIndex = input.required<number>();
  /** The customer is on the way to the payment. */
  readonly isMovingOn = input(false);

  protected readonly package = this.select(() => PackageSelectors.selectPackage(this.packageId()));
  protected readonly reservation = this.select(() =>
    PackageReservationSelectors.selectPackageReservation(this.packageId()),
  );
  /** The modal is open in which a place is filled. */
  private readonly isFilling = signal(false);
  /**
   * The reservation as it was before the modal opened, until that closes: each request for seats would discard those
   * that are being picked there.
   */
  private readonly settledReservation = linkedSignal<Reservation, Reservation>({
    source: this.reservation,
    // Reading isFilling here makes the signal recompute when the modal closes. If reservation A is
    // current at opening and B arrives meanwhile, the value stays A and the effect doesn't run; on
    // closing it becomes B.
    computation: (reservation, previous) => (this.isFilling() ? previous?.value : reservation),
  });
  private readonly isReserving = this.store.selectSignal(PackageReservationSelectors.isFetching);
  private readonly isCheckingOut = this.store.selectSignal(PaymentSelectors.isFetching);
  protected readonly isFetching = computed(() => this.isReserving() || this.isCheckingOut());

  protected readonly title = computed(() => {
    const { titleEvent, type } = this.package() ?? {};
    const kind = type === PackageItemType.FIX ? 'fix' : 'choose';
    // An empty titleEvent falls back to the translation key as well, and so does a package that
    // hasn't loaded, with 'choose' as its kind.
    return (this.isGerman && titleEvent) || `package.select-slots.title.${kind}`;
  });
  protected readonly subtitle = computed(
    () => (this.isGerman && this.package()?.commentEvent) || 'package.select-slots.subtitle',
  );
  /**
   * Keeps the order of the package and matches by id, so an unfilled place has no selectedItem.
   * Events are counted by distinct id: 7 and 7 make one event, while an empty list makes none and
   * leaves onlyOneEvent false.
   */
  protected readonly slots = computed((): PackageSelectionItem[] => {
    const items = this.package()?.packageItems ?? [];
    const selectedItems = this.reservation()?.selectedItems;
    return items.map((packageItem) => ({
      packageItem,
      selectedItem: selectedItems?.find((item) => item.packageItem.id === packageItem.id),
      onlyOneEvent: uniqueBy(packageItem.events ?? [], 'id').length === 1,
    }));
  });
  /**
   * Replaced as a whole by each check in followReservation, and by stopWaiting when a request
   * fails.
   */
  protected readonly statuses = signal<ReadonlyMap<PackageItemId, SlotStatus>>(new Map());

  /**
   * Requests in a row, from 0 to 4, carried from one checkSeats call to the next. It is no signal,
   * so changing it doesn't run the effect again.
   */
  private seatRequests = 0;
  /**
   * Guards the action sheet only; the modal that follows it has its own guard.
   */
  private readonly askAlone = createRunAlone();
  /** Opens one modal at a time for filling a place, whoever asks for it. */
  private readonly openFlowAlone = createRunAlone();
  /** Whether the choice of the first event has opened by itself. Once closed, it opens by a tap. */
  private hasOfferedEvents = false;

  constructor() {
    // The action sheet refers to these by name, logoEuro as 'logo-euro'. An icon that is new in
    // editOptions has to be added here too.
    addIcons({ calendar, close, logoEuro, people, sync });

    // Waits until the package is there, reports it once and then ends itself, so later changes to
    // the package don't dispatch the action again.
    const opened = effect(() => {
      const pkg = this.package();
      if (!pkg) return;
      untracked(() => this.store.dispatch(PackageActions.openedPackageSelectSlots({ pkg })));
      opened.destroy();
    });

    // Each answer of the back end may leave something to do.
    effect(() => {
      // Both signals are read on each run, so a new reservation and a change of step each trigger
      // it. The rest is untracked: followReservation reads the package, the slots and isMovingOn,
      // and a change in those alone must not send another request.
      const reservation = this.settledReservation();
      if (this.activeIndex() !== BookingStep.Events) this.hasOfferedEvents = false;
      else if (reservation) untracked(() => this.followReservation(reservation));
    });
  }

  protected async changePriceRuleGroup(): Promise<void> {
    // The current group is noted before the wait. Without a package or a choice, chosen is
    // undefined, and choosing the same group again sends no update.
    const [pkg, current] = [this.package(), this.reservation()?.priceRuleGroup?.id];
    const chosen = pkg && (await this.choosePriceCategory(pkg, current));
    if (chosen === undefined || chosen === current) return;
    this.reservationProvider.updatePriceRuleGroup(this.packageId(), chosen);
  }

  protected removeOptional({ id }: PackageItem): void {
    this.reservationProvider.deselectPackageItem(this.packageId(), id);
  }

  protected chooseEvent({ packageItem }: PackageSelectionItem, index: number): void {
    void this.openReservationFlow({ index, packageItemId: packageItem.id });
  }

  protected async edit(slot: PackageSelectionItem, index: number): Promise<void> {
    const eventItem = slot.selectedItem?.performance;
    if (!eventItem) return;
    const page = await this.askAlone(() => this.askWhatToEdit(eventItem, editOptions(slot)));
    if (!page) return;
    const packageItemId = slot.packageItem.id;
    // The choice of another event begins without this one.
    const start = page === 'select-events' ? undefined : eventItem;
    await this.openReservationFlow({ index, packageItemId, page, eventItem: start });
  }

  private async askWhatToEdit(eventItem: EventItem, options: EditOption[]): Promise<FlowPage | undefined> {
    const text = (key: string) => this.text(`package.select-slots.action-sheet.${key}`);
    // Each option carries its page as data, which becomes the answer. Cancel carries none, so edit
    // stops there.
    const sheet = await this.actionSheets.create({
      header: toPlainText(eventItem.basicEventInfo.name),
      translucent: true,
      buttons: [
        ...options.map(({ key, icon, page }) => ({ text: text(key), icon, data: page })),
        { text: text('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    return (await answerOf<FlowPage>(sheet)).data;
  }

  /**
   * Does nothing without persons. With no place filled it offers the first choice; otherwise it
   * checks the seats and may request some. A changed reservation leads back here through the
   * effect, and the count in seatRequests keeps that from going on without end.
   */
  private followReservation(reservation: PackageReservation): void {
    if (!personCount(reservation)) return;
    const { selectedItems = [] } = reservation;
    if (!selectedItems.length) {
      const index = this.slots().findIndex(({ packageItem }) => hasEvenings(packageItem));
      // On the way to the payment the page explains what is missing.
      if (index >= 0 && !this.isMovingOn() && !this.hasOfferedEvents) {
        // Set before the modal opens, so that another empty reservation after closing doesn't open
        // it again.
        this.hasOfferedEvents = true;
        this.chooseEvent(this.slots()[index], index + 1);
      }
      return;
    }
    this.hasOfferedEvents = false;
    const usesBestSeats = !!this.package()?.useBestSeatReservation;
    // With 3 requests behind it a waiting place gives 4 and one more request. With 4 behind it the
    // result is 0, nothing is sent and no place is marked as waiting.
    const { statuses, requests } = checkSeats(selectedItems, { usesBestSeats, requests: this.seatRequests });
    this.statuses.set(statuses);
    this.seatRequests = requests;
    if (requests) this.generateSeats();
  }

  private openReservationFlow(options: Omit<FlowOptions, 'packageId'>): Promise<void> {
    return this.openFlowAlone(async () => {
      const modal = await this.modalController.create({
        component: PackageReservationSelectionFlowComponent,
        componentProps: { packageId: this.packageId(), ...options },
        // The modal goes back by itself, step by step.
        backdropDismiss: false,
      });
      // Asked for before presenting, so a modal that closes early is still noticed.
      const dismissal = modal.onWillDismiss();
      // Set before presenting, so that no reservation gets through while the modal appears. The
      // finally resets it even if presenting fails; otherwise the seats would never be checked
      // again.
      this.isFilling.set(true);
      await modal
        .present()
        .then(() => dismissal)
        .finally(() => this.isFilling.set(false));
    });
  }

  private generateSeats(): void {
    this.reservationProvider.generateSeatReservation$(this.packageId()).subscribe((answer) => {
      if (!answer) this.stopWaiting();
    });
  }

  /** Marks the places that wait for seats, or for their confirmation, as failed: their cards say so. */
  private stopWaiting(): void {
    // Starts the count afresh for the next reservation. The failure is written to the statuses
    // only, and the next check replaces it.
    this.seatRequests = 0;
    const failed = {
      isGenerating: false,
      isReserving: false,
      status: ReservationErrorCode.CONNECTIONPROBLEM,
    };
    // Places that were already settled keep their status: of one reserving and one settled place,
    // only the first gets CONNECTIONPROBLEM. The new map is needed because a signal ignores an
    // update that returns the same object.
    this.statuses.update(
      (statuses) =>
        new Map(
          [...statuses].map(([id, status]) => [
            id,
            status.isGenerating || status.isReserving ? failed : status,
          ]),
        ),
    );
  }
}
