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

/** What to offer to somebody who taps the bell of a date: the alerts they have, or a first one for that date. */
export function proposeAlert(
  { basicEventInfo, relevantPerformances }: EventItem,
  performance: Performance,
  alerts: readonly PerformanceAlert[],
): AlertProposal {
  const [current] = alerts as readonly (PerformanceAlert | undefined)[];
  const { eventState, timeZoneId } = basicEventInfo;
  const isSoldOut = performance.seatState === SeatState.FULL && eventState !== 'PAST';
  const alertType =
    current?.alertType ??
    (isSoldOut ? PerformanceAlertType.SeatAvailable : PerformanceAlertType.PromoAvailable);

  const isCovered = ({ id }: Performance) =>
    alerts.some(
      ({ anyPerformance, performanceIds }) => anyPerformance || performanceIds?.includes(Number(id)),
    );
  const canBeAwaited = ({ seatState, promotionAlerts }: Performance) =>
    alertType === PerformanceAlertType.SeatAvailable
      ? seatState === SeatState.FULL
      : !!promotionAlerts?.length;

  const named = relevantPerformances?.map(({ id }) => Number(id));
  return {
    alertType,
    promotionTagLabel: current?.promotionTagLabel || performance.promotionAlerts?.[0]?.tagLabel || '',
    dates: (relevantPerformances ?? [])
      .map((each) => ({ ...each, start: parseInZone(each.date, timeZoneId) }))
      .filter((each) => each.start.toMillis() > Date.now() && (isCovered(each) || canBeAwaited(each)))
      .map((each) => ({
        id: each.id,
        label: each.start.toFormat('EEE f'),
        checked: current ? isCovered(each) : each.id === performance.id,
      })),
    unnamed: alerts.flatMap(({ performanceIds = [] }) => performanceIds.filter((id) => !named?.includes(id))),
    hasAllDates: alerts.some(({ anyPerformance }) => anyPerformance),
  };
}
