import type { Action } from '@ngrx/store';
import {
  currentEntry,
  hasSpecialPresaleStartPerf,
  isPerformancePresaleStartInFuture,
  seatStateIn,
} from '@app/catalogue/booking-rules';
import type {
  EventId,
  EventItem,
  Performance,
  PerformanceId,
  PriceGroup,
  Promotion,
  Quota,
} from '@app/core/records';
import { PreOrderStatus, SeatState } from '@app/core/records';
import type { MembershipMap } from '@app/memberships/find-active-subscription';
import { findActiveSubscription, mayBookEarly } from '@app/memberships/find-active-subscription';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { QuotaActions } from '@app/store/quota/quota.actions';

/** What somebody wants to book, as they tap it. */
export interface BookingRequest {
  eventId: EventId;
  performance?: Performance;
  promotion?: Promotion;
  priceListGroup?: PriceGroup;
}

/** A request for a date, perhaps with the quota that gives the seats. */
export interface Booking extends BookingRequest {
  performance: Performance;
  quota?: Quota;
}

/**
 * Finds the quota that a promotion is booked from: the best of those open to the customer, with seats if there is one.
 * Without any the action leads to the membership behind the only quota, or to the choice between several.
 */
export function decideOnQuota(
  { eventId, performance, promotion }: Booking,
  quotas: Quota[],
): { quota?: Quota; action: Action } {
  const ids = { eventId, performanceId: performance.id };
  const candidates = quotas
    .filter(({ id }) => promotion?.quotaIds?.includes(id))
    .sort((a, b) => b.priority - a.priority);

  const open = candidates.filter(({ eligible }) => eligible);
  const quota = open.find(({ id }) => seatStateIn(performance, [id]) !== SeatState.FULL) ?? open[0];
  if (quota) {
    return { quota, action: QuotaActions.checkEligibilitySuccess({ ...ids, quotaId: quota.id, quotas }) };
  }
  const [{ id: quotaId } = {}] = candidates;
  return {
    action:
      candidates.length === 1
        ? QuotaActions.checkEligibility({ ...ids, quotaId, quotas, fetchQuotas: false })
        : QuotaActions.showQuotaSelection({ ...ids, availableQuotas: candidates }),
  };
}

/** Before the general presale, a date may be on sale for some memberships. */
export function decideOnPresale(performance: Performance): 'started' | 'for-members' | 'ahead' {
  if (!isPerformancePresaleStartInFuture(performance)) return 'started';
  return hasSpecialPresaleStartPerf(performance) ? 'for-members' : 'ahead';
}

export function decideOnExclusivePresale(
  { specialPresaleStarts, specialPresaleStartSubscriptions }: Performance,
  memberships: MembershipMap,
): 'started' | 'ahead' | 'no-member' {
  if (!findActiveSubscription(specialPresaleStartSubscriptions, memberships)) return 'no-member';
  return mayBookEarly(specialPresaleStarts, specialPresaleStartSubscriptions, memberships)
    ? 'started'
    : 'ahead';
}

/**
 * Leads to where the customer's entry in the ticket lottery stands, or says why there can't be one. `known` gives the
 * first of two keys that has a text.
 */
export function decideOnLottery(
  { id: eventId, relevantPerformances }: EventItem,
  performanceId: PerformanceId | null | undefined,
  currentTab: string,
  known: (key: string, other: string) => string,
): Action {
  const performance = relevantPerformances?.find(({ id }) => id === performanceId);
  const entry = currentEntry(performance);
  const texts = 'booking-options.alert.lottery';
  const tell = (message: string) =>
    AlertActions.create({ options: { header: `${texts}.header`, message, buttons: ['OK'] } });
  if (!performance || !(entry || performance.preOrderAvailableForCustomer)) {
    const reason = `${texts}.message.${performance?.preOrderNotAvailableError}`;
    return tell(known(reason, `${texts}.message.undefined`));
  }
  if (!entry) return RouterActions.navigate(['lottery', 'select-tickets', eventId, performance.id]);

  switch (entry.status) {
    case PreOrderStatus.WaitingForUser:
      return RouterActions.navigate(['lottery', 'cart', entry.id]);
    case PreOrderStatus.New:
    case PreOrderStatus.InProgress:
      return RouterActions.navigate(['lottery', 'confirmation', entry.id], {
        queryParams: { eventId, performanceId: performance.id },
      });
    case PreOrderStatus.Completed: {
      const ticket = entry.order?.orderItems?.[0];
      return RouterActions.navigate(
        ticket ? ['app', currentTab, 'ticket-details', ticket.id] : ['app', 'order-overview'],
      );
    }
    default:
      return tell('lottery-ticket-list.lottery-ended');
  }
}

const HOUR_MS = 3_600_000;

/** How long to wait for a presale that starts within the hour, with a moment to spare so that it has begun by then. */
export function presaleDelay({ presalesStart }: Performance): number | undefined {
  const wait = Date.parse(presalesStart ?? '') - Date.now();
  return wait > 0 && wait < HOUR_MS ? wait + 100 : undefined;
}
