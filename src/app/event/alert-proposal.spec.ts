/*
 * Checks which alert is offered for a tapped date. Each row of the table picks a date, the alerts
 * already set and perhaps a label, then calls proposeAlert with the clock fixed. The proposal is
 * flattened into one string, so that a row compares kind, label, dates and ticks at once.
 */
import { describe, expect, it, vi } from 'vitest';
import type { EventItem, Performance, PerformanceAlert, SeatState } from '@app/core/records';
import { proposeAlert } from './alert-proposal';

const HALF_PRICE = { tagLabel: 'Half price' };

/**
 * Without a promotion the rest parameter leaves an empty list, which makes the date no candidate
 * for a promotion alert.
 */
const date = (id: string, day: string, seatState: SeatState, ...promotionAlerts: { tagLabel: string }[]) =>
  ({ id, date: `2030-05-${day}T19:00:00`, seatState, promotionAlerts }) as Performance;

/**
 * Date 1 lies before the fixed clock of 5 May, so no row expects it, not even the one whose alert
 * covers every date.
 */
const dates = [
  date('1', '01', 'FULL'),
  date('2', '10', 'FULL'),
  date('3', '11', 'ENOUGH', HALF_PRICE),
  date('4', '12', 'FULL', HALF_PRICE),
];

const alert = (fields: Partial<PerformanceAlert>): PerformanceAlert => ({
  eventId: 1,
  alertType: 'SEAT_AVAILABLE',
  anyPerformance: false,
  ...fields,
});

describe('the alert that a date offers', () => {
  it.each<{
    what: string;
    /**
     * An index into `dates`, not an id: 2 taps the date with id 3. Left out, it is 1, the sold-out
     * date 2.
     */
    tapped?: number;
    /**
     * Left out, nothing particular is asked for and existing alerts decide; an empty label asks
     * for seats.
     */
    tagLabel?: string;
    eventState?: string;
    alerts?: PerformanceAlert[];
    expected: string;
  }>([
    { what: 'is for seats where it is sold out', expected: 'SEAT_AVAILABLE "": 2 x, 4' },
    { what: 'is for promotions elsewhere', tapped: 2, expected: 'PROMO_AVAILABLE "Half price": 3 x, 4' },
    {
      what: 'is for promotions when the event is over',
      eventState: 'PAST',
      expected: 'PROMO_AVAILABLE "": 3, 4',
    },
    {
      what: 'is of the kind that is already set',
      alerts: [
        alert({ alertType: 'PROMO_AVAILABLE', promotionTagLabel: 'Last minute', performanceIds: [2] }),
      ],
      expected: 'PROMO_AVAILABLE "Last minute": 2 x, 3, 4',
    },
    {
      what: 'covers every date',
      alerts: [alert({ anyPerformance: true })],
      expected: 'SEAT_AVAILABLE "": 2 x, 3 x, 4 x',
    },
    {
      what: 'adds the date that is asked for',
      tagLabel: '',
      alerts: [alert({ performanceIds: [4] })],
      expected: 'SEAT_AVAILABLE "": 2 x, 4 x',
    },
    {
      what: 'is for seats where they are asked for, whatever was set',
      tagLabel: '',
      alerts: [alert({ alertType: 'PROMO_AVAILABLE', promotionTagLabel: 'Half price', performanceIds: [3] })],
      expected: 'SEAT_AVAILABLE "": 2 x, 4',
    },
    {
      what: 'is for the promotion that is asked for, whatever was set',
      tapped: 3,
      tagLabel: 'Families',
      alerts: [alert({ alertType: 'PROMO_AVAILABLE', promotionTagLabel: 'Half price', performanceIds: [3] })],
      expected: 'PROMO_AVAILABLE "Families": 3, 4 x',
    },
  ])('$what', ({ tapped = 1, tagLabel, eventState = 'ACTIVE', alerts = [], expected }) => {
    vi.useFakeTimers({ now: Date.parse('2030-05-05T12:00:00Z'), toFake: ['Date'] });
    const eventItem = {
      basicEventInfo: { eventState, timeZoneId: 'Europe/Berlin' },
      relevantPerformances: dates,
    } as EventItem;

    const proposal = proposeAlert(eventItem, dates[tapped], alerts, tagLabel);

    // Comes before the assertion, so that a failed expectation doesn't leave the clock fixed for
    // the next row.
    vi.useRealTimers();
    const offered = proposal.dates.map(({ id, checked }) => id + (checked ? ' x' : ''));
    expect(`${proposal.alertType} "${proposal.promotionTagLabel}": ${offered.join(', ')}`).toBe(expected);
  });
});
