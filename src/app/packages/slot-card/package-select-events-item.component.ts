/*
 * Shows one place of a package and turns its status into what the customer sees: seats, a task, an
 * error or a sign of waiting. All of this is computed from the inputs, so the card keeps no state
 * of its own. Taps are only passed on as outputs, and whoever uses the card acts on them and hands
 * in a new status.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { injectNotice } from '@app/core/overlays/inject-notice';
import type { Package, PackageItem } from '@app/core/records';
import { largePicture, ReservationErrorCode } from '@app/core/records';
import { SeatReservationLabelsComponent } from '@app/seatplan/seat-reservation-labels/seat-reservation-labels.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import type { PackageSelectionItem, SlotStatus } from '../select-slots/slot';
import { hasEvenings } from '../select-slots/slot';

const { DEFAULT, NO_SEATS_SELECTED, RESERVED_EXTERNAL } = ReservationErrorCode;
const ERRORS = 'package.select-slots.error';

/** A place of the package: a button that fills it, or the evening that does, with its seats. */
@Component({
  selector: 'qz-package-select-events-item',
  imports: [
    CardModeDirective,
    CurrencyPipe,
    DateDisplayComponent,
    ImageComponent,
    IonButton,
    IonCard,
    IonIcon,
    IonSpinner,
    KnownPipe,
    NgTemplateOutlet,
    SafeHtmlPipe,
    SeatReservationLabelsComponent,
    TranslatePipe,
  ],
  templateUrl: './package-select-events-item.component.html',
  styleUrl: './package-select-events-item.component.css',
})
export class PackageSelectEventsItemComponent {
  private readonly notice = injectNotice();

  /** Counted from 1. */
  readonly index = input.required<number>();
  readonly selectionItem = input.required<PackageSelectionItem>();
  readonly status = input<SlotStatus>();
  /**
   * The bare attribute in a template counts as true.
   */
  readonly reservationIsFetching = input(false, { transform: booleanAttribute });
  readonly package = input.required<Package>();

  readonly qzChangeEvent = output();
  readonly qzEdit = output();
  readonly qzRemoveOptional = output<PackageItem>();

  protected readonly picture = computed(() =>
    largePicture(this.selectionItem().selectedItem?.performance.basicEventInfo),
  );
  /**
   * Covers both kinds of work under way. Meanwhile the task is hidden and edit() does nothing.
   */
  protected readonly isWaiting = computed(
    () => !!this.status()?.isGenerating || !!this.status()?.isReserving,
  );
  /**
   * The one code among the error codes that means success, which is why task leaves it out.
   */
  private readonly isReserved = computed(() => this.status()?.status === RESERVED_EXTERNAL);
  /**
   * Empty while a reservation is running, even if the last status was a success, so that seats
   * which may just be changing aren't shown as held.
   */
  protected readonly seats = computed(() =>
    this.isReserved() && !this.status()?.isReserving
      ? (this.selectionItem().selectedItem?.seatsWithPrices ?? [])
      : [],
  );
  protected readonly haveSeatsChanged = computed(
    () => this.isReserved() && !!this.selectionItem().selectedItem?.seatsChanged,
  );
  /** What is left to do, or what has gone wrong. */
  protected readonly task = computed((): { text: string; isError: boolean } | undefined => {
    const status = this.status()?.status;
    // Has to come first: while the place is waiting, an old error would otherwise stay on show.
    if (!status || status === RESERVED_EXTERNAL || this.isWaiting()) return undefined;
    // Any code but these two is an error with a text of its own, so a new code needs an entry
    // under the same prefix. A code X gives 'package.select-slots.error.X'.
    if (status !== NO_SEATS_SELECTED && status !== DEFAULT) {
      return { text: `${ERRORS}.${status}`, isError: true };
    }
    // Stands after the errors, so such a package still shows those and only goes without the
    // request to choose seats.
    if (this.package().useBestSeatReservation) return undefined;
    // Free seating asks for categories instead of seats. DEFAULT shares the text of
    // NO_SEATS_SELECTED and has none of its own here.
    const kind = this.selectionItem().selectedItem?.freeSeating ? '_categories' : '';
    return { text: `${ERRORS}.${NO_SEATS_SELECTED}${kind}`, isError: false };
  });

  /**
   * A template reaches only members of its class, so the imported function is made one.
   */
  protected readonly hasEvenings = hasEvenings;

  constructor() {
    // Registers the icon under its name, without which ion-icon couldn't draw it from the bundle.
    addIcons({ informationCircleOutline });
  }

  /**
   * Unlike edit(), this one doesn't look at isWaiting: only a fetch of the reservation holds it
   * back.
   */
  protected changeEvent(): void {
    if (!this.reservationIsFetching()) this.qzChangeEvent.emit();
  }

  protected edit(): void {
    if (!this.reservationIsFetching() && !this.isWaiting()) this.qzEdit.emit();
  }

  protected showOptionalInfo(): void {
    void this.notice({ subHeader: 'package.select-slots.labels.optional' });
  }
}
