import type { EventItem, Performance, PerformanceAlert, PerformanceId } from '@app/core/records';
import { parseInZone, PerformanceAlertType, SeatState } from '@app/core/records';

export interface AlertProposal {
  alertType: PerformanceAlertType;
  /** Empty for seat alerts. */
  promotionTagLabel: string;
  /** What the user can choose from. */
  dates: { id: PerformanceId; label: string; checked: boolean }[];
  /** Dates that the event doesn't name. They keep their alert, as they do where it holds for all dates. */
  unnamed: number[];
  hasAllDates: boolean;
}

/**
 * What to offer to somebody who taps the bell of an event: the alerts they have, or a first one for this date. With a label,
 * they ask for this date: for that promotion, or for seats if the label is empty.
 */
export function proposeAlert(
  { basicEventInfo, relevantPerformances }: EventItem,
  performance: Performance,
  alerts: readonly PerformanceAlert[],
  tagLabel?: string,
): AlertProposal {
  const { eventState, timeZoneId } = basicEventInfo;
  const isSoldOut = performance.seatState === SeatState.FULL && eventState !== 'PAST';
  const isAsked = tagLabel !== undefined;
  const type =
    isSoldOut && !tagLabel ? PerformanceAlertType.SeatAvailable : PerformanceAlertType.PromoAvailable;
  // The new choice replaces an alert of another kind, whose dates say nothing about it.
  const held = isAsked
    ? alerts.filter(
        (alert) => alert.alertType === type && (!tagLabel || alert.promotionTagLabel === tagLabel),
      )
    : alerts;
  const [current] = held as readonly (PerformanceAlert | undefined)[];
  const alertType = current?.alertType ?? type;

  const isCovered = ({ id }: Performance) =>
    held.some(({ anyPerformance, performanceIds }) => anyPerformance || performanceIds?.includes(Number(id)));
  const canBeAwaited = ({ seatState, promotionAlerts }: Performance) =>
    alertType === PerformanceAlertType.SeatAvailable
      ? seatState === SeatState.FULL
      : !!promotionAlerts?.length;

  const named = relevantPerformances?.map(({ id }) => Number(id));
  return {
    alertType,
    promotionTagLabel:
      tagLabel || current?.promotionTagLabel || performance.promotionAlerts?.[0]?.tagLabel || '',
    dates: (relevantPerformances ?? [])
      .map((each) => ({ ...each, start: parseInZone(each.date, timeZoneId) }))
      .filter((each) => each.start.toMillis() > Date.now() && (isCovered(each) || canBeAwaited(each)))
      .map((each) => ({
        id: each.id,
        label: each.start.toFormat('EEE f'),
        checked: isCovered(each) || (each.id === performance.id && (isAsked || !current)),
      })),
    unnamed: held.flatMap(({ performanceIds = [] }) => performanceIds.filter((id) => !named?.includes(id))),
    hasAllDates: held.some(({ anyPerformance }) => anyPerformance),
  };
}
