import { DateTime } from 'luxon';
import type { EventId, OrderId, PriceGroupId, SeatId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { usualEvening } from '../season/plan.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { Production, ShowDate } from '../season/production.ts';
import { seededRandom } from '../season/random.ts';
import { timeZone } from '../season/regions.ts';
import type { State } from '../server/state.ts';
import { findByEmail } from '../server/state.ts';
import type { BookedSeat, Booking } from './bookings.ts';
import { priceTickets } from './reservation-prices.ts';
import type { SeatHolder } from './seats.ts';

interface EarlierOrder {
  /** A special case by its id, any other event by its title. */
  event: EventId | string;
  /** Its place among the dates of the event. Otherwise it is the first one that doesn't clash with another. */
  evening?: number;
  /** The event was also played in the past year. */
  daysAgo?: number;
  tickets: (SeatId | EarlierTicket)[];
}

interface EarlierTicket {
  seat: SeatId;
  priceList?: PriceGroupId;
  /** A friend's address. */
  guest?: string;
  cancelled?: boolean;
  seatComment?: Localized;
  sectionInfo?: Localized;
  comment?: Localized;
}

/** A year in the life of the demo member, by order number. */
const earlierOrders: Record<OrderId, EarlierOrder> = {
  6901: { event: 'Faust', daysAgo: 331, tickets: ['1-4-10', '1-4-11'] },
  6902: { event: 'Schicksalssinfonie', daysAgo: 304, tickets: ['1-9-5'] },
  6903: { event: 'Die Zauberflöte', daysAgo: 282, tickets: ['3-2-14', '3-2-15'] },
  6904: { event: 'Schwanensee', daysAgo: 247, tickets: ['6-1-20', '6-1-21', '6-1-22'] },
  6905: { event: 'Goldberg-Variationen', daysAgo: 219, tickets: ['1-3-8'] },
  6906: { event: 'La traviata', daysAgo: 186, tickets: ['5-2-30', '5-2-31'] },
  6907: { event: 'Der Revisor', daysAgo: 150, tickets: ['1-7-3', '1-7-4'] },
  6908: { event: 'Die vier Jahreszeiten', daysAgo: 117, tickets: ['1-5-6', '1-5-7'] },
  6909: { event: 'Der fliegende Holländer', daysAgo: 86, tickets: ['2-1-9'] },
  6910: { event: 'Enigma', daysAgo: 58, tickets: ['1-6-11', '1-6-12'] },
  6911: { event: 'Rigoletto', daysAgo: 30, tickets: ['6-3-40', '6-3-41'] },
  6912: { event: 917, evening: 1, tickets: ['1-3-9', '1-3-10'] },

  // Free seating.
  6913: { event: 912, evening: 1, tickets: ['1-9-8', '1-9-9'] },
  // In another time zone, and only at the box office.
  6914: { event: 916, evening: 1, tickets: ['1-2-9', '1-2-10'] },
  // The dates are hidden.
  6915: { event: 915, evening: 0, tickets: ['1-10-3', '1-10-4'] },
  // About to begin.
  6916: { event: 900, evening: 0, tickets: ['1-5-9', '1-5-10'] },
  // In a box, with a long remark on the seat.
  6917: {
    event: 919,
    evening: 0,
    tickets: [
      {
        seat: '2-2-1',
        seatComment: {
          de: 'Hocker mit Lehne. Die rechte Seite der Bühne sieht nur, wer sich über die Brüstung beugt; dafür sitzt niemand davor, und das Orchester liegt dir zu Füßen.',
          en: 'Stool with a backrest. You only see the right of the stage by leaning over the balustrade; but nobody sits in front of you, and the orchestra lies at your feet.',
        },
      },
      '2-2-2',
    ],
  },
  // Four tickets, three of them for friends.
  6918: {
    event: 'Aida',
    tickets: [
      '1-9-6',
      { seat: '1-9-7', guest: 'mika@lakmora.example' },
      { seat: '1-9-8', guest: 'runa@lakmora.example' },
      { seat: '1-9-9', guest: 'tamo@lakmora.example' },
    ],
  },
  // Only on the phone; one ticket is reduced.
  6919: { event: 'Macbeth', tickets: ['1-6-7', { seat: '1-6-8', priceList: 2 }] },
  // Only to print.
  6920: { event: 'Winterreise', tickets: ['1-4-6', '1-4-7'] },
  // One of three is cancelled.
  6921: { event: 'Der Nussknacker', tickets: ['1-5-10', '1-5-11', { seat: '1-5-12', cancelled: true }] },
  // All are cancelled.
  6922: {
    event: 'Beethovens Neunte',
    tickets: [
      { seat: '1-11-8', cancelled: true },
      { seat: '1-11-9', cancelled: true },
    ],
  },
  6923: { event: 'Matthäuspassion', tickets: ['1-8-3', '1-8-4'] },
  6924: { event: 'Eugen Onegin', tickets: ['3-3-8', '3-3-9'] },
  6925: { event: 'Das Jahr', tickets: ['1-2-5'] },
  6926: { event: 'Carmen', tickets: ['1-18-6', '1-18-7'] },
};

/** Gives the customer these tickets, and takes their seats. */
export function bookInAdvance(state: State, email: string): void {
  const account = findByEmail(state, email);
  if (!account) return;
  const bookings: Booking[] = (account.earlierBookings = []);
  for (const [id, { event, evening, daysAgo, tickets }] of Object.entries(earlierOrders)) {
    const production = findProduction(state, event);
    const date = daysAgo
      ? formerDate(production, daysAgo)
      : (production.dates[evening ?? -1] ?? firstWithout(bookings, production));
    const booked = tickets.map((ticket) => (typeof ticket === 'string' ? { seat: ticket } : ticket));
    const holder: SeatHolder = { userId: account.user.id, sold: true };
    const seats = booked.filter(({ cancelled }) => !cancelled).map(({ seat }) => [seat, holder] as const);
    if (seats.length) state.seats.set(date.id, new Map(seats));
    bookings.push({
      id: Number(id),
      date,
      seats: (language) => describeSeats(state, account, language, date, booked),
    });
  }
}

function findProduction({ season }: State, event: EventId | string): Production {
  const productions = [...season.productions.values()];
  const found = productions.find(({ id, work }) => id === event || inLanguage(work.title, 'de') === event);
  if (!found) throw new Error(`There is no event ${event} to have tickets for.`);
  return found;
}

/** An evening that the programme no longer lists. */
function formerDate(production: Production, daysAgo: number): ShowDate {
  const day = DateTime.now().setZone(timeZone).startOf('day').minus({ days: daysAgo });
  return {
    ...usualEvening(
      day.weekday === 1 ? day.minus({ days: 1 }) : day,
      production,
      seededRandom(production.id),
    ),
    id: `${production.id}00`,
    production,
  };
}

/** Nobody is at two places in one evening. */
const firstWithout = (bookings: Booking[], { dates }: Production): ShowDate =>
  dates.find(({ start }) => bookings.every(({ date }) => date.start.toISODate() !== start.toISODate())) ??
  dates[0];

function describeSeats(
  state: State,
  account: Account,
  language: Language,
  date: ShowDate,
  tickets: EarlierTicket[],
): BookedSeat[] {
  const { seatReservations } = priceTickets(state, { language, account }, date, {
    tickets: tickets.map(({ seat, priceList, guest }) => ({
      externalId: seat,
      // The seat has one.
      ticketCategoryId: 0,
      priceRuleGroupId: priceList ?? regularPrices.id,
      assignedUser: guest ? { userEmail: guest } : undefined,
    })),
  });
  const say = (text?: Localized) => text && inLanguage(text, language);
  return seatReservations.map((seat, index) => {
    const { cancelled, seatComment, sectionInfo, comment } = tickets[index];
    return {
      ...seat,
      cancelled,
      comment: say(seatComment) ?? seat.comment,
      additionalSectionInfo: say(sectionInfo),
      ticketComment: say(comment),
    };
  });
}
