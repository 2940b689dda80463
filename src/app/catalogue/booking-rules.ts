import type {
  ActivePreOrder,
  EventItem,
  IsoDate,
  Performance,
  QuotaId,
  SubscriptionId,
} from '@app/core/records';
import { isEntryOver, SeatState } from '@app/core/records';
import { isPreOrderAvailable } from '@app/shared/pipes/pre-order-available.pipe';

/*
 * Whether an event or a performance can be booked right now. A date that is missing or unreadable is neither past nor
 * ahead.
 */

export const isPast = (date?: IsoDate): boolean => Date.parse(date ?? '') < Date.now();
export const isAhead = (date?: IsoDate): boolean => Date.parse(date ?? '') > Date.now();

/** Events that are not purchasable are sold elsewhere, or only through another event or a package. */
export function isPurchasable({ additionalEventInfo }: EventItem): boolean {
  return !additionalEventInfo || additionalEventInfo.purchasable === true;
}

export function isEventActive({ basicEventInfo }: EventItem): boolean {
  return basicEventInfo.eventState === 'ACTIVE';
}

export function isEventInPast({ basicEventInfo }: EventItem): boolean {
  return basicEventInfo.eventState === 'PAST';
}

/** A lottery may have the last seats. */
export function isEventFull({ basicEventInfo, relevantPerformances }: EventItem): boolean {
  return basicEventInfo.seatState === SeatState.FULL && !relevantPerformances?.some(isInLottery);
}

/** Whether a lottery has seats of this date: it takes entries, or the customer takes part in it. */
export function isInLottery(performance: Performance): boolean {
  const { activePreOrder } = performance;
  return isPreOrderAvailable(performance, Date.now()) || (!!activePreOrder && !isEntryOver(activePreOrder));
}

/** How many seats a date has left. What a lottery still has isn't sold out. */
export function seatStateOf(performance?: Performance): SeatState | undefined {
  const isLeftToLottery = performance?.seatState === SeatState.FULL && isInLottery(performance);
  return isLeftToLottery ? undefined : performance?.seatState;
}

/** The customer's entry in the lottery of a date, unless it is over and they may enter again. */
export function currentEntry(performance?: Performance): ActivePreOrder | undefined {
  const { activePreOrder: entry, preOrderAvailableForCustomer: isWelcome } = performance ?? {};
  const canEnterAgain =
    entry && isEntryOver(entry) && isWelcome && isPreOrderAvailable(performance, Date.now());
  return canEnterAgain ? undefined : entry;
}

export function isPerformanceFull(performance?: Performance): boolean {
  return !performance || performance.seatState === SeatState.FULL;
}

export function isPerformanceAlmostFull({ seatState }: Performance): boolean {
  return seatState === SeatState.LOW;
}

/**
 * How many seats of a date are left in these quotas. Without any, it is about all seats: the seat plan offers those of the
 * quotas once the regular ones are gone.
 */
export function seatStateIn(performance: Performance, quotaIds: readonly QuotaId[] = []): SeatState {
  const { seatState, quotaSeatStates } = performance;
  if (seatState === SeatState.FULL || !quotaIds.length) return seatState;
  const states = quotaIds.map(
    (id) => quotaSeatStates?.find(({ quotaId }) => quotaId === id)?.seatState ?? seatState,
  );
  const { ENOUGH, IRRELEVANT, LOW, FULL } = SeatState;
  return [ENOUGH, IRRELEVANT, LOW].find((state) => states.includes(state)) ?? FULL;
}

export function isPerformanceStateOk({ performanceState }: Performance): boolean {
  return performanceState === 'OK';
}

export function didPresaleEndForPerformance({ presalesEnd }: Performance): boolean {
  return isPast(presalesEnd);
}

export function isPerformancePresaleStartInFuture({ presalesStart }: Performance): boolean {
  return isAhead(presalesStart);
}

export function hasSpecialPresaleStartPerf({ specialPresaleStarts }: Performance): boolean {
  return Object.keys(specialPresaleStarts ?? {}).length > 0;
}

export function isPerformanceBookable(performance: Performance): boolean {
  return (
    !isPerformanceFull(performance) &&
    isPerformanceStateOk(performance) &&
    !didPresaleEndForPerformance(performance)
  );
}

/** The dates for which tickets are to be had, be it by a lottery. */
export function datesOnOffer(eventItem: EventItem): Performance[] {
  if (!isEventActive(eventItem) || isEventFull(eventItem)) return [];
  return (eventItem.relevantPerformances ?? []).filter(
    (performance) => isPerformanceBookable(performance) || isPreOrderAvailable(performance, Date.now()),
  );
}

export function getEarliestPresaleDate(
  starts: Record<SubscriptionId, IsoDate> | null | undefined,
): IsoDate | undefined {
  return Object.values(starts ?? {}).sort((a, b) => Date.parse(a) - Date.parse(b))[0];
}

export function arePerformancesFull(performances?: Performance[] | null): boolean {
  return (performances ?? []).every(isPerformanceFull);
}

export function didPresaleEndForPerformances(performances?: Performance[] | null): boolean {
  return (performances ?? []).every(didPresaleEndForPerformance);
}

/** One date that can take place is enough. */
export function arePerformancesStatesOk(performances?: Performance[] | null): boolean {
  return !performances?.length || performances.some(isPerformanceStateOk);
}

/** The dates are in order, so the first one speaks for the event. */
export function isPresaleStartInFuture([first]: Performance[]): boolean {
  return !!first && isPerformancePresaleStartInFuture(first);
}

export function hasSpecialPresaleStart([first]: Performance[]): boolean {
  return !!first && hasSpecialPresaleStartPerf(first);
}
