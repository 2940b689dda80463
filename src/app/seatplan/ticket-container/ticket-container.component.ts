/*
 * Shows the tickets that the store holds for one performance or one place of a package, and turns
 * what is done to them into cart actions. The component keeps no list of its own: removing or
 * updating a ticket just dispatches, and the rows change once the store delivers other seats. What
 * it does remember is the last change, noted before the dispatch. A click listener on the document
 * reads it to swallow a stray second tap, and an effect after rendering reads it to bring the
 * focus back into the list.
 */
import { CurrencyPipe, DecimalPipe, NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { List } from 'immutable';
import { addIcons } from 'ionicons';
import { chevronUp } from 'ionicons/icons';
import { fromEvent } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type {
  EventId,
  PackageId,
  PackageItemId,
  PerformanceId,
  SeatId,
  SeatReservation,
} from '@app/core/records';
import { EPromotionInfoPosition, losesSingleTickets, PromotionPosition } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { totalOf } from '@app/store/performance-reservation/total-of';
import type { Discounts } from '../discounts';
import { TicketSmallComponent } from '../ticket-small/ticket-small.component';
import { getSelectionInfoLabels } from './selection-info-labels';

/**
 * The chosen tickets of a performance, or of one place in a package. They fold away into a line that lies over the page,
 * above its footer, which has to be positioned.
 */
@Component({
  selector: 'qz-ticket-container',
  imports: [CurrencyPipe, DecimalPipe, IonIcon, NgTemplateOutlet, TicketSmallComponent, TranslatePipe],
  templateUrl: './ticket-container.component.html',
  styleUrl: './ticket-container.component.css',
  // Takes the focus when the last ticket has gone.
  host: { tabindex: '-1' },
})
export class TicketContainerComponent {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertService);
  private readonly text = injectText();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * The packageId decides which pair counts: with it the seats come from the place in the package,
   * and without it both eventId and performanceId have to be there.
   */
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  readonly packageId = input<PackageId>();
  readonly packageItemId = input<PackageItemId>();

  protected readonly HIDDEN = PromotionPosition.HIDDEN;
  protected readonly totalOf = totalOf;
  protected readonly isCollapsed = this.store.selectSignal(CartSelectors.isCartCollapsed);

  /**
   * The selectors are made inside the computed, so that other ids lead to another selector.
   * Calling each signal right away makes the computed follow the store as well.
   */
  private readonly packageItem = computed(() => {
    const [packageId, itemId] = [this.packageId(), this.packageItemId()];
    // A place may have the id 0, hence the comparison with undefined.
    if (!packageId || itemId === undefined) return undefined;
    const { selectedItem, selectSeatReservations } = PackageReservationSelectors;
    return {
      seatReservations: this.store.selectSignal(selectSeatReservations(packageId, itemId))(),
      freeSeating: this.store.selectSignal(selectedItem(packageId, itemId))()?.freeSeating,
    };
  });
  /** Undefined in a package: only a performance that is booked by itself has a reservation of its own. */
  protected readonly reservation = computed(() => {
    const performanceId = this.performanceId();
    // The eventId takes no part in the lookup, but without it there is no reservation.
    if (this.packageId() || !this.eventId() || !performanceId) return undefined;
    return this.store.selectSignal(PerformanceReservationSelectors.selectSelected(performanceId))();
  });
  private readonly isReservationFetching = this.store.selectSignal(
    PerformanceReservationSelectors.isFetching,
  );
  private readonly isPackageFetching = this.store.selectSignal(PackageReservationSelectors.isFetching);
  protected readonly isFetching = computed(() =>
    this.packageId() ? this.isPackageFetching() : this.isReservationFetching(),
  );

  /**
   * At most one of the two sources is there, since the reservation requires that there is no
   * packageId and the package item requires one. With neither, the list is empty and not
   * undefined.
   */
  protected readonly seats = computed(
    () => (this.reservation() ?? this.packageItem())?.seatReservations ?? List<SeatReservation>(),
  );
  /** The chosen seats, without those that only stay free beside them. */
  protected readonly tickets = computed(() => this.seats().filter(({ gapSeat }) => !gapSeat));
  protected readonly freeSeating = computed(
    () => (this.reservation() ?? this.packageItem())?.freeSeating ?? false,
  );
  /**
   * Reads the reservation alone, so that a place in a package has no labels here.
   */
  protected readonly promotionLabels = computed(() =>
    getSelectionInfoLabels(this.reservation()?.seatReservations ?? [], EPromotionInfoPosition.ShoppingCart),
  );
  protected readonly canRemove = computed(() => losesSingleTickets(this.reservation()));

  /**
   * Read as elements, because the focus has to look for a button inside them.
   */
  private readonly rows = viewChildren(TicketSmallComponent, { read: ElementRef<HTMLElement> });
  /**
   * Where the removed ticket stood, counted from 0, until the next change of the rows has been
   * rendered. A plain field and no signal, so that setting it does not run the effect by itself.
   */
  private removedIndex?: number;
  /** The last change of the list: when it was made, and what the list had covered until then. */
  private changedAt = -Infinity;
  /**
   * Empty before the first change; the time of -Infinity keeps any tap from being compared with
   * it.
   */
  private areaBefore = new DOMRect();

  constructor() {
    addIcons({ chevronUp });

    // The list gets shorter: another ticket than the one that was aimed at comes below the finger, or a seat of the plan.
    fromEvent<MouseEvent>(document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe((tap) => {
        // Both times count from the same origin, so they can be subtracted. The tap that makes the
        // change passes, because this listener runs in the capture phase, before the button's own
        // handler notes the time.
        if (tap.timeStamp - this.changedAt > DOUBLE_TAP_MS) return;
        // The list is checked where it is now, and also where it was: after it has shrunk, the
        // strip it gave up shows the page beneath. Stopping the event here, on its way down, keeps
        // it from the element that was hit.
        if (this.host.contains(tap.target as Node) || isWithin(this.areaBefore, tap)) tap.stopPropagation();
      });

    // The button that had the focus has gone with its ticket.
    afterRenderEffect(() => {
      // The index is taken and cleared in one go, so that a later change of the rows does not move
      // the focus again.
      const [rows, index] = [this.rows(), this.removedIndex];
      this.removedIndex = undefined;
      // The focus falls back to the body when its element is removed. If it is anywhere else, the
      // user has moved on and it stays there.
      if (index === undefined || document.activeElement !== document.body) return;
      // If index 1 of three goes, rows[1] is the ticket that followed it. If index 2 goes, the
      // minimum of 2 and 1 gives the new last ticket. With no rows left the index is -1, which
      // finds nothing, and the list takes the focus.
      const neighbour = rows[Math.min(index, rows.length - 1)]?.nativeElement as HTMLElement | undefined;
      (neighbour?.querySelector('button') ?? this.host).focus();
    });
  }

  /**
   * The index and the area are noted before the dispatch, while the ticket is still in the list;
   * afterwards the measured area could already be the smaller one.
   */
  protected removeTicket(seatId: SeatId, index: number): void {
    this.removedIndex = index;
    this.noteChange();
    const [packageId, packageItemId] = [this.packageId(), this.packageItemId()];
    // In a package the performance is null and the two package ids name the place instead. Outside
    // of one, the spread adds no package keys at all.
    const performanceId = packageId ? null : (this.performanceId() ?? null);
    this.store.dispatch(
      CartActions.remove({
        performanceId,
        seatId,
        reserve: false,
        isBookable: false,
        ...(packageId && { packageId, packageItemId }),
      }),
    );
  }

  /**
   * Does nothing without a performance. The row stays in the list, so no index is noted for the
   * focus, but a quick second tap is swallowed just as after a removal.
   */
  protected updateTicket({ seatId, discounts }: { seatId: SeatId; discounts: Discounts }): void {
    const performanceId = this.performanceId();
    if (!performanceId) return;
    this.noteChange();
    this.store.dispatch(
      CartActions.update({ performanceId, seatId, discounts, reserve: false, isBookable: false }),
    );
  }

  protected showInformationAlert({ title, subTitle }: { title: string; subTitle: string }): void {
    void this.alerts.show({
      header: title,
      message: subTitle,
      buttons: [this.text('button.close')],
    });
  }

  protected toggleTickets(): void {
    this.store.dispatch(CartActions.toggle());
  }

  /**
   * Has to run before the store is told. It uses the clock of the events' timeStamp, and measures
   * in the same viewport coordinates as clientX and clientY.
   */
  private noteChange(): void {
    this.changedAt = performance.now();
    this.areaBefore = this.host.getBoundingClientRect();
  }
}

/**
 * The edges count as inside.
 */
const isWithin = ({ left, right, top, bottom }: DOMRect, { clientX, clientY }: MouseEvent) =>
  left <= clientX && clientX <= right && top <= clientY && clientY <= bottom;
