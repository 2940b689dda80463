/*
 * Shows the prices and promotions of one performance and turns the user's choices into store
 * actions. The data comes from selectors that the private read method binds to the current
 * performance id, and computed signals narrow it down: a package id hides the reservation, and
 * without a reservation no promotions are listed. Choices go out as actions for the same
 * performance, explanations open as alerts, and one signal tells which list is open.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import type { AlertButton } from '@ionic/angular';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import type { Selector } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { AlertService } from '@app/core/overlays/alert.service';
import { closeByBackButton } from '@app/core/overlays/close-by-back-button';
import { injectText } from '@app/core/overlays/inject-text';
import type { PackageId, PerformanceId, PriceGroup, Promotion, PromotionId } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { injectOpenPromotionLink } from '@app/event/open-promotion-link';
import { TicketPricesComponent } from '@app/event/ticket-prices/ticket-prices.component';
import { GetDefaultPriceGroupPipe } from '@app/shared/pipes/get-default-price-group.pipe';
import { GetNonDefaultPriceGroupsPipe } from '@app/shared/pipes/get-non-default-price-groups.pipe';
import { CartActions } from '@app/store/cart/cart.actions';
import { CartSelectors } from '@app/store/cart/cart.selectors';
import { injectSelect } from '@app/store/inject-select';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { NumberOfTicketsComponent } from '../number-of-tickets/number-of-tickets.component';

/** Prices and promotions, laid over the edge of a plan. In a package there is nothing to choose but the seats. */
@Component({
  selector: 'qz-seatplan-promotion-overlay',
  imports: [
    GetDefaultPriceGroupPipe,
    GetNonDefaultPriceGroupsPipe,
    IonIcon,
    IonItem,
    IonLabel,
    IonRadio,
    IonRadioGroup,
    NumberOfTicketsComponent,
    TicketPricesComponent,
    TranslatePipe,
  ],
  templateUrl: './seatplan-promotion-overlay.component.html',
  styleUrl: './seatplan-promotion-overlay.component.css',
})
export class SeatplanPromotionOverlayComponent {
  private readonly store = inject(Store);
  /**
   * Has to stay above the fields that call read: initialisers run from top to bottom, and read
   * calls this function at once.
   */
  private readonly select = injectSelect();
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly openPromotionLink = injectOpenPromotionLink();

  readonly showPriceCategories = input(true);
  readonly showDiscounts = input(true);
  readonly showQuotas = input(true);
  readonly currentPerformanceId = input.required<PerformanceId>();
  readonly packageId = input<PackageId>();

  /**
   * One signal serves both lists, so opening one closes the other; undefined means that neither is
   * open.
   */
  protected readonly openList = signal<'prices' | 'discounts' | undefined>(undefined);

  protected readonly priceGroups = this.read((id) =>
    PricesSelectors.selectListPriceGroupsForPerformance(id, undefined, NO_QUOTA, this.packageId()),
  );
  protected readonly numberOfTickets = this.read((id) => CartSelectors.selectNumberOfTickets(id));
  protected readonly highlightedPromotionId = this.read((id) =>
    CartSelectors.selectHighlightSeatsWithPromotionId(id),
  );
  private readonly storedReservation = this.read((id) => PerformanceReservationSelectors.selectSelected(id));
  /**
   * In a package the stored reservation is left aside, even if the performance has one. What is
   * derived from it then falls back: no say in the ticket amount, no required promotions, and an
   * empty list of promotions.
   */
  private readonly reservation = computed(() => (this.packageId() ? undefined : this.storedReservation()));
  private readonly offered = this.read((id) => PromotionSelectors.selectPromotionsForPerformance(id));
  private readonly restricted = this.read((id) =>
    PromotionSelectors.selectPromotionsWithQuotas(id, NO_QUOTA),
  );

  protected readonly userDecidesTicketAmount = computed(
    () => this.reservation()?.seatGapConfiguration?.userDecidesTicketAmount,
  );
  private readonly requiredPromotions = computed(() => this.reservation()?.requiredPromotions ?? []);
  /**
   * Required promotions narrow the offer and add nothing to it: with 1, 2 and 3 offered and 2 and
   * 4 required, just 2 is listed. If none is required, the whole offer is.
   */
  protected readonly promotions = computed((): Promotion[] => {
    if (!this.reservation()) return [];
    const required = this.requiredPromotions();
    return required.length
      ? this.offered().filter((promotion) => required.some(({ id }) => id === promotion.id))
      : this.offered();
  });
  /**
   * Goes by what the reservation requires, not by what is listed, so it is true even when none of
   * the required promotions is on offer.
   */
  protected readonly hasRequiredPromotions = computed(() => this.requiredPromotions().length > 0);

  constructor() {
    addIcons({ informationCircleOutline });
    // The first function tells whether a list is open, the second closes it, after which the first
    // is false again.
    closeByBackButton(
      () => !!this.openList(),
      () => this.openList.set(undefined),
    );
  }

  /**
   * Compares ids and not objects, as the two lists come from different selectors.
   */
  protected isRestricted(promotion: Promotion): boolean {
    return this.restricted().some(({ id }) => id === promotion.id);
  }

  protected changeNumberOfPersons(increment: boolean): void {
    const performanceId = this.currentPerformanceId();
    this.store.dispatch(CartActions.updateNumberOfTickets({ performanceId, increment }));
  }

  /**
   * The id may be left out; the action then carries undefined as its promotion.
   */
  protected filterSeats(promotionId?: PromotionId): void {
    const performanceId = this.currentPerformanceId();
    this.store.dispatch(SeatplanActions.filterSeats({ promotionId, performanceId, quotaId: NO_QUOTA }));
  }

  protected explainPriceGroup({ groupName, comment }: PriceGroup): void {
    void this.alerts.show({ header: groupName, message: comment, buttons: [this.closeButton()] });
  }

  protected explainPromotion(promotion: Promotion): void {
    const { promotionLabel, promotionDescription, queryItem, queryItemRedirection } = promotion;
    const buttons: AlertButton[] = [this.closeButton()];
    // The link needs both its target and its label. It is put in front, so the close button stays
    // last.
    if (queryItem && queryItemRedirection) {
      buttons.unshift({ text: queryItemRedirection, handler: () => this.openPromotionLink(queryItem) });
    }
    void this.alerts.show({ header: promotionLabel, message: promotionDescription, buttons });
  }

  private closeButton() {
    return { text: this.text('button.close'), role: 'cancel' };
  }

  /**
   * Takes a function and not a finished selector, so that the id is read later: fields are set up
   * before Angular binds the inputs, and a required input throws when it is read too early.
   * Reading it in there also lets the selector follow a change of performance.
   */
  private read<T>(selector: (performanceId: PerformanceId) => Selector<object, T>) {
    return this.select(() => selector(this.currentPerformanceId()));
  }
}
