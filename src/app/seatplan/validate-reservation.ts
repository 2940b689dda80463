import { Map } from 'immutable';
import type {
  AssignedUser,
  PerformanceReservation,
  Promotion,
  RequiredPromotion,
  SeatId,
  SeatReservation,
  SubscriptionId,
  UserSubscription,
} from '@app/core/records';
import { joinWithLastSeparator, SubscriptionMembershipState } from '@app/core/records';

/** What a ticket lacks, in the user's language. */
export interface SeatValidationError {
  seatId: SeatId;
  errorMessage: string;
  /** Absent in the summary. */
  highlight?: true;
}

/** The errors by the seat's id, and a summary of them under "toast". */
export type SeatValidationErrors = Map<string, SeatValidationError>;

type Translate = (key: string, params?: Record<string, string>) => string;

/**
 * Says what the user has yet to tell about the tickets. Of several things that one ticket lacks, it names the companion
 * first, then the contact, then the promotion.
 */
export function validateReservation(
  { seatReservations, requiredPromotions, contactForm }: PerformanceReservation,
  findPromotion: (seat: SeatReservation) => Promotion | undefined,
  translate: Translate,
): SeatValidationErrors {
  const needsContact = contactForm && !contactForm.optional;

  return Map<string, SeatValidationError>().withMutations((errors) => {
    for (const seat of seatReservations) {
      if (seat.gapSeat) continue;
      const seatId = seat.externalId;
      const promotion = findPromotion(seat);

      const errorMessage =
        (promotion?.checksAssignedUser && missingOfCompanion(seat.assignedUser, promotion, translate)) ||
        // One contact for the whole order is asked for before the seats are reserved.
        (needsContact &&
          contactForm.perTicket &&
          !seat.contact &&
          translate('cart-configuration.validation.contact.missing')) ||
        missingPromotion(seat, requiredPromotions, translate);
      if (errorMessage) errors.set(seatId, { seatId, errorMessage, highlight: true });

      if (errors.size && (needsContact || promotion?.checksAssignedUser)) {
        errors.set('toast', {
          seatId,
          errorMessage: translate('cart-configuration.validation.subscription.toast'),
        });
      }
    }
  });
}

function missingPromotion(
  { promotionId }: SeatReservation,
  required: RequiredPromotion[] = [],
  translate: Translate,
): string | undefined {
  if (!required.length || required.some(({ id }) => id === promotionId)) return undefined;
  const labels = required.map(({ promotionLabel }) => promotionLabel);
  const promotionLabels = joinWithLastSeparator(labels, translate('generic.labels.or'));
  const form = labels.length > 1 ? 'plural' : 'singular';
  return translate(`cart-configuration.validation.required-promotion.missing.${form}`, { promotionLabels });
}

function missingOfCompanion(
  companion: AssignedUser | undefined,
  { subscriptionIds }: Promotion,
  translate: Translate,
): string | undefined {
  if (!companion) return translate('cart-configuration.validation.assigneduser.missing');
  if (!companion.hasPermission) return translate('cart-configuration.validation.permission.missing');
  if (!subscriptionIds?.length) return undefined;
  const missing = userHasOneOfNeededSubscriptions(subscriptionIds, companion.subscriptions);
  const names = missing.map(({ label }) => label).join(` ${translate('generic.labels.or')} `);
  return missing.length
    ? translate('cart-configuration.validation.subscription.missing', { names })
    : undefined;
}

/** A person's memberships, or none if one of those that are needed is active. */
export function userHasOneOfNeededSubscriptions(
  neededIds: SubscriptionId[] = [],
  subscriptions: UserSubscription[] = [],
): UserSubscription[] {
  const isHeld = subscriptions.some(
    ({ id, subscriptionMembership }) =>
      neededIds.includes(id) &&
      subscriptionMembership?.subscriptionState === SubscriptionMembershipState.ACTIVE,
  );
  return isHeld ? [] : subscriptions;
}
