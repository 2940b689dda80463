/*
 * Turns one seat reservation into labels, holder buttons and a menu, and reports what the user
 * picks through outputs. Computed signals combine the inputs with the promotions in the store, so
 * the view follows when either changes. A click opens a popover, and its answer ends in a removal
 * event or in an edit event that carries the prices on offer. Both the fetching input and an open
 * menu block a further click, and an edit is checked once more after the menu has closed.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { createOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type {
  AssignedUser,
  PerformanceId,
  PriceGroup,
  Promotion,
  QuotaId,
  SeatId,
  SeatReservation,
  Subscription,
  User,
} from '@app/core/records';
import { SeatReservationLabelsComponent } from '@app/seatplan/seat-reservation-labels/seat-reservation-labels.component';
import type { SeatValidationError } from '@app/seatplan/validate-reservation';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';
import { injectRead } from '@app/store/inject-read';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { AssignedUserComponent } from '../assigned-user/assigned-user.component';
import type { TicketChange } from '../cart-config-element-popover/cart-config-element-popover.component';
import { CartConfigElementPopoverComponent } from '../cart-config-element-popover/cart-config-element-popover.component';

/** At what prices a ticket may be had. */
export interface TicketPrices {
  /**
   * The page takes the ticket's `externalId` from here to know which seat the chosen price belongs
   * to.
   */
  seatReservation: SeatReservation;
  validPriceRuleGroups: PriceGroup[];
  promotions: Promotion[];
}

/** One ticket in the cart: its price, whom it is for, and what it still lacks. Changes are left to the page. */
@Component({
  selector: 'qz-cart-config-element',
  imports: [
    AssignedUserComponent,
    CardModeDirective,
    CurrencyPipe,
    IonButton,
    IonCard,
    IonIcon,
    NgTemplateOutlet,
    SeatReservationLabelsComponent,
    TranslatePipe,
    WithFeePipe,
  ],
  templateUrl: './cart-config-element.component.html',
  styleUrl: './cart-config-element.component.css',
})
export class CartConfigElementComponent {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly popoverController = inject(PopoverController);
  private readonly popoverMode = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.mode?.popoverMode;

  readonly seatReservation = input.required<SeatReservation>();
  readonly performanceId = input.required<PerformanceId>();
  readonly quotaId = input<QuotaId>();
  readonly freeSeating = input(false);
  readonly error = input<SeatValidationError>();
  /** A change is on its way. Until it has arrived there is no other. */
  readonly isFetching = input(false);
  /** None of the tickets in the cart is the customer's own yet. */
  readonly canAddCurrentUser = input(false);
  readonly currentUserMail = input<string>();
  readonly needsContactInfoPerTicket = input(false);
  /**
   * Narrows editing: from the payment on, a ticket without other prices can't be opened at all.
   */
  readonly fromPayment = input(false);

  readonly qzEditSeat = output<TicketPrices>();
  /**
   * Only a wish: the page still asks for confirmation before it removes the ticket.
   */
  readonly qzRemoveTicket = output<SeatId>();
  readonly qzAddUser = output<SeatReservation>();
  readonly qzAddCurrentUser = output<SeatId>();
  readonly qzRemoveUser = output<{ seatId: SeatId }>();
  readonly qzRefresh = output<AssignedUser>();
  readonly qzSignUpUser = output<{ subscription: Subscription; user: User }>();
  readonly qzAddContact = output<SeatReservation>();

  /**
   * The selector depends on the inputs, so it is built inside the computed and its signal is read
   * right there. That tracks both sides: another seat or quota leads to another selector, and new
   * promotions in the store reach the same one.
   */
  private readonly promotions = computed(() => {
    const { ticketCategoryId, externalId } = this.seatReservation();
    return this.store.selectSignal(
      PromotionSelectors.selectPromotionsForPerformanceWithTicketCategoryId(
        this.performanceId(),
        ticketCategoryId,
        this.quotaId(),
        externalId,
      ),
    )();
  });
  /**
   * A single price rule group leaves nothing to choose. It takes two groups or at least one
   * promotion; a missing group list counts as empty.
   */
  private readonly hasOtherPrices = computed(
    () => this.promotions().length > 0 || (this.seatReservation().validPriceRuleGroups ?? []).length > 1,
  );
  /**
   * Before the payment this holds even with one price. The menu then opens with `canBeEdited`
   * false.
   */
  protected readonly isEditable = computed(() => this.hasOtherPrices() || !this.fromPayment());
  /** Whether the ticket's promotion asks who comes. Without the seat plan, only those of the date are known. */
  protected readonly checksAssignedUser = computed(() => {
    const { promotionId } = this.seatReservation();
    const ofDate = this.store.selectSignal(
      PromotionSelectors.selectPromotionsForPerformance(this.performanceId(), this.quotaId()),
    )();
    // A match in either list is enough, so a promotion that is in both does no harm.
    return [...this.promotions(), ...ofDate].some(
      ({ id, checksAssignedUser }) => id === promotionId && checksAssignedUser,
    );
  });
  /** Undefined for the full price. */
  protected readonly priceLabel = computed(() => {
    const seat = this.seatReservation();
    // A promotion goes before the price rule group. Without one, group 2 with default 1 gives the
    // label of group 2, while group 1 with default 1 gives undefined.
    if (seat.promotionId) return seat.promotionLabel;
    return seat.priceRuleGroupId === seat.defaultPriceRuleGroupId ? undefined : seat.priceRuleGroupLabel;
  });
  protected readonly addPersonText = computed(() => {
    // Gives the last part of a translation key, such as `cart-configuration.user.add`.
    const { assignedUser } = this.seatReservation();
    if (!assignedUser) return 'add';
    return assignedUser.userEmail === this.currentUserMail() ? 'foranother' : 'change';
  });
  /** The contact of a named holder is known from the lines above. */
  protected readonly contact = computed(() => {
    // A holder counts as told only if the promotion asks for one and the assignment isn't a
    // duplicate of the executing user. For such a duplicate the contact is still returned,
    // provided each ticket needs one.
    const { contact, assignedUser } = this.seatReservation();
    const isTold =
      this.checksAssignedUser() && assignedUser && !assignedUser.assignmentDuplicationOfExecutingUser;
    return this.needsContactInfoPerTicket() && !isTold ? contact : undefined;
  });
  /**
   * A plain field, as no template or computed depends on it.
   */
  private isMenuOpen = false;

  constructor() {
    addIcons({ createOutline });
  }

  protected async editSeat(event: Event): Promise<void> {
    if (this.isFetching() || this.isMenuOpen) return;
    // Set before the first await. Otherwise a second click while the popover is being created
    // would open another one.
    this.isMenuOpen = true;
    const popover = await this.popoverController.create({
      component: CartConfigElementPopoverComponent,
      componentProps: { canBeEdited: this.hasOtherPrices(), fromPayment: this.fromPayment() },
      htmlAttributes: { role: 'dialog', 'aria-label': this.text('button.ellipsis') },
      event,
      cssClass: 'cart-config-popover',
      mode: this.popoverMode,
    });
    // `data` may be missing if the menu is closed without a choice; then neither branch runs.
    const { data } = await answerOf<TicketChange>(popover);
    this.isMenuOpen = false;
    if (data?.edit) this.editPromotion();
    if (data?.remove) this.qzRemoveTicket.emit(this.seatReservation().externalId);
  }

  /** Where a promotion is required, nothing else is on offer. */
  private editPromotion(): void {
    // Asked again because the menu was open in between: a change may have started, or the other
    // prices may be gone.
    if (this.isFetching() || !this.hasOtherPrices()) return;
    const seatReservation = this.seatReservation();
    const selected = this.read(PerformanceReservationSelectors.selectSelected(this.performanceId()));
    // No reservation or no such list means that nothing is required, and the offer stays whole.
    const required = selected?.requiredPromotions ?? [];
    // Required promotions are cut down to those this seat is offered. With 5 and 6 on offer and 6
    // required, the event carries no groups and promotion 6 only.
    this.qzEditSeat.emit({
      seatReservation,
      validPriceRuleGroups: required.length ? [] : (seatReservation.validPriceRuleGroups ?? []),
      promotions: required.length
        ? this.promotions().filter((promotion) => required.some(({ id }) => id === promotion.id))
        : this.promotions(),
    });
  }
}
