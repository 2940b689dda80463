import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowDown, close, informationCircleOutline, radioButtonOff, radioButtonOn } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type {
  ApplicabilityFailReason,
  PerformanceId,
  PerformanceReservation,
  SeatId,
  SeatReservation,
} from '@app/core/records';
import { contrastColor } from '@app/shared/components/category-tag/contrast-color';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import type { DiscountOption, Discounts } from '../discounts';
import { discountLabel, discountOptions, keyOfChoice, regularPrice } from '../discounts';
import { SeatReservationLabelsComponent } from '../seat-reservation-labels/seat-reservation-labels.component';

/** One chosen ticket, with its price. A tap on it offers the discounts that it may have. */
@Component({
  selector: 'qz-ticket-small',
  imports: [
    CurrencyPipe,
    IonIcon,
    NgTemplateOutlet,
    SeatReservationLabelsComponent,
    TranslatePipe,
    WithFeePipe,
  ],
  templateUrl: './ticket-small.component.html',
  styleUrl: './ticket-small.component.css',
})
export class TicketSmallComponent {
  private readonly store = inject(Store);
  private readonly seatplanConfig = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.seatplan;

  readonly seatRes = input.required<SeatReservation>();
  readonly performanceId = input<PerformanceId>();
  /** Counted from 1. */
  readonly ticketIndex = input<number>();
  /** The reservation is being priced anew. */
  readonly isFetching = input(false);
  /** Why the last choice was refused. */
  readonly errors = input<ApplicabilityFailReason[]>([]);
  readonly isPromotionHidden = input(false);
  /** Without it there are no promotions to choose. */
  readonly performanceReservation = input<PerformanceReservation>();
  readonly freeSeating = input(false);
  readonly showPromotions = input(true);
  readonly showRemoveButton = input(true);

  readonly qzShowInformation = output<{ title: string; subTitle: string }>();
  readonly qzRemove = output<SeatId>();
  readonly qzUpdate = output<{ seatId: SeatId; discounts: Discounts }>();

  private readonly toggle = viewChild<ElementRef<HTMLElement>>('toggle');
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');

  private readonly promotions = computed(() => {
    const [performanceId, reservation] = [this.performanceId(), this.performanceReservation()];
    if (!performanceId || !reservation) return [];
    const { ticketCategoryId, externalId } = this.seatRes();
    const promotions = this.store.selectSignal(
      PromotionSelectors.selectPromotionsForPerformanceWithTicketCategoryId(
        performanceId,
        ticketCategoryId,
        reservation.quotaId,
        externalId,
      ),
    )();
    const required = reservation.requiredPromotions;
    return required?.length
      ? promotions.filter(({ id }) => required.some((promotion) => promotion.id === id))
      : promotions;
  });
  protected readonly options = computed(() => {
    const reservation = this.performanceReservation();
    if (!this.showPromotions() || !reservation) return [];
    return discountOptions(this.seatRes(), this.promotions(), !!reservation.requiredPromotions?.length);
  });
  protected readonly discount = computed(() => discountLabel(this.seatRes(), this.isPromotionHidden()));

  /** A tap shows at once, until the box office has answered. */
  protected readonly discountRadio = linkedSignal(() => keyOfChoice(this.seatRes()));
  private madeChanges = false;
  /** A choice closes the options once the box office has accepted it. */
  protected readonly showPromos = linkedSignal<SeatReservation, boolean>({
    source: this.seatRes,
    computation: (seat, last) => {
      if (!last?.value) return false;
      const hasChanged = this.madeChanges || keyOfChoice(last.source) !== keyOfChoice(seat);
      return !hasChanged || untracked(() => this.isFetching() || this.errors().length > 0);
    },
  });

  protected readonly color = computed(
    () => this.seatplanConfig?.overrideSeatColor || this.seatRes().color || '',
  );
  protected readonly numberColor = computed(() => contrastColor(this.color(), '#000', '#fff'));

  constructor() {
    addIcons({ arrowDown, close, informationCircleOutline, radioButtonOff, radioButtonOn });

    // The list is low, and the options of its last ticket would lie below its end.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.panel()) host.scrollIntoView({ block: 'nearest' });
    });

    // Runs before the options go, and with them the button that has the focus.
    effect(() => {
      if (!this.showPromos() && this.panel()?.nativeElement.contains(document.activeElement)) {
        this.toggle()?.nativeElement.focus();
      }
    });
  }

  protected togglePromos(): void {
    this.madeChanges = false;
    this.showPromos.update((isOpen) => !isOpen);
  }

  /** A second tap on the chosen discount takes it back. */
  protected choose({ key, discounts }: DiscountOption): void {
    const seat = this.seatRes();
    const choice = key === this.discountRadio() ? regularPrice(seat) : discounts;
    this.discountRadio.set(keyOfChoice(choice));
    // A promotion may be refused, and the options then stay at hand.
    this.madeChanges = !!choice.promotionId;
    if (!this.madeChanges) this.showPromos.set(false);
    this.qzUpdate.emit({ seatId: seat.externalId, discounts: choice });
  }
}
