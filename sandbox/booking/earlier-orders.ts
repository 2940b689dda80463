import { DateTime } from 'luxon';
import type { EventId, HostId, OrderId, PriceGroupId, SeatId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { usualEvening } from '../season/plan.ts';
import { regularPrices } from '../season/price-lists.ts';
import type { Production, ShowDate } from '../season/production.ts';
import { seededRandom } from '../season/random.ts';
import type { Season } from '../season/season.ts';
import type { State } from '../server/state.ts';
import type { BookedSeat, Booking } from './bookings.ts';
import { priceTickets } from './reservation-prices.ts';

type EarlierOrder = Evening & { tickets: (SeatId | EarlierTicket)[] };

type Evening =
  /** One of the special cases, and the place among its dates. */
  | { event: EventId; evening: number }
  /** Something that was also on in the past year. */
  | { title: string; daysAgo: number }
  /** Whatever the house plays then. */
  | { house: HostId; inDays: number };

interface EarlierTicket {
  seat: SeatId;
  priceList?: PriceGroupId;
  /** The e-mail address of the friend who gets the ticket. */
  guest?: string;
  cancelled?: boolean;
  seatComment?: Localized;
  additionalSectionInfo?: Localized;
  ticketComment?: Localized;
}

/** Two years in the life of the demo member, by order number. */
const earlierOrders: Record<OrderId, EarlierOrder> = {
  6901: { title: 'Faust', daysAgo: 331, tickets: ['10410', '10411'] },
  6902: { title: 'Schicksalssinfonie', daysAgo: 304, tickets: ['10905'] },
  6903: { title: 'Die Zauberflöte', daysAgo: 282, tickets: ['30214', '30215'] },
  6904: { title: 'Schwanensee', daysAgo: 247, tickets: ['60120', '60121', '60122'] },
  6905: { title: 'Goldberg-Variationen', daysAgo: 219, tickets: ['10308'] },
  6906: { title: 'La traviata', daysAgo: 186, tickets: ['50230', '50231'] },
  6907: { title: 'Der Revisor', daysAgo: 150, tickets: ['10703', '10704'] },
  6908: { title: 'Die vier Jahreszeiten', daysAgo: 117, tickets: ['10506', '10507'] },
  6909: { title: 'Der fliegende Holländer', daysAgo: 86, tickets: ['20109'] },
  6910: { title: 'Enigma', daysAgo: 58, tickets: ['10611', '10612'] },
  6911: { title: 'Rigoletto', daysAgo: 30, tickets: ['60340', '60341'] },
  6912: { event: 917, evening: 1, tickets: ['10309', '10310'] },

  // About to begin. With a booklet, and good for the tram.
  6913: { event: 950, evening: 0, tickets: ['10509', '10510'] },
  // Free seating. Only on the phone, about which the house has a word to say.
  6914: { event: 912, evening: 1, tickets: ['10908', '10909'] },
  // In a box, with all remarks that a ticket can have.
  6915: {
    event: 919,
    evening: 0,
    tickets: [
      {
        seat: '20201',
        seatComment: {
          de: 'Hocker mit Lehne. Die rechte Seite der Bühne sieht nur, wer sich über die Brüstung beugt; dafür sitzt niemand davor, und das Orchester liegt dir zu Füßen.',
          en: 'Stool with a backrest. You only see the right of the stage by leaning over the balustrade; but nobody sits in front of you, and the orchestra lies at your feet.',
        },
        additionalSectionInfo: {
          de: 'Zugang über die Treppe neben der linken Garderobe',
          en: 'Access by the stairs next to the left cloakroom',
        },
        ticketComment: {
          de: 'Mit <i>Premierenfeier</i> im Foyer',
          en: 'With the <i>first-night party</i> in the foyer',
        },
      },
      '20202',
    ],
  },
  // In another time zone. Only at the box office, as the house explains.
  6916: { event: 916, evening: 1, tickets: ['10209', '10210'] },
  // The date is hidden.
  6917: { event: 915, evening: 0, tickets: ['11003', '11004'] },
  // Three of the four are for friends.
  6918: {
    house: 11,
    inDays: 18,
    tickets: [
      '10906',
      { seat: '10907', guest: 'mika@lakmora.example' },
      { seat: '10908', guest: 'runa@lakmora.example' },
      { seat: '10909', guest: 'tamo@lakmora.example' },
    ],
  },
  // Only on the phone. One is reduced.
  6919: { house: 13, inDays: 27, tickets: ['10607', { seat: '10608', priceList: 2 }] },
  // Only to print.
  6920: { house: 22, inDays: 40, tickets: ['10406', '10407'] },
  // One is cancelled.
  6921: { house: 14, inDays: 52, tickets: ['10510', '10511', { seat: '10512', cancelled: true }] },
  // All are cancelled.
  6922: {
    house: 12,
    inDays: 65,
    tickets: [
      { seat: '11108', cancelled: true },
      { seat: '11109', cancelled: true },
    ],
  },
  6923: { house: 21, inDays: 85, tickets: ['20205', '20206'] },
  6924: { house: 11, inDays: 110, tickets: ['30308', '30309'] },
  6925: { house: 23, inDays: 140, tickets: ['10205'] },
  6926: { house: 12, inDays: 170, tickets: ['11306', '11307'] },
};

/** Gives the customer these tickets, and takes their seats. */
export function bookInAdvance(state: State, account: Account): void {
  const bookings: Booking[] = [];
  for (const [id, { tickets, ...evening }] of Object.entries(earlierOrders)) {
    const date = findDate(state.season, evening, bookings);
    const seats = tickets.map((ticket) => (typeof ticket === 'string' ? { seat: ticket } : ticket));
    const holder = { userId: account.user.id, sold: true };
    const taken = seats.filter(({ cancelled }) => !cancelled).map(({ seat }) => [seat, holder] as const);
    state.seats.set(date.id, new Map(taken));
    bookings.push({
      id: Number(id),
      date,
      seats: (language) => describeSeats(state, account, language, date, seats),
    });
  }
  account.otherBookings = bookings;
}

function findDate({ productions, programme }: Season, order: Evening, bookings: Booking[]): ShowDate {
  const found =
    'event' in order
      ? productions.get(order.event)?.dates[order.evening]
      : 'title' in order
        ? formerDate([...productions.values()], order.title, order.daysAgo)
        : nextDate(programme, order.house, order.inDays, bookings);
  if (!found) throw new Error(`There is no such evening: ${JSON.stringify(order)}`);
  return found;
}

/** An evening in the past, which the programme no longer lists. */
function formerDate(productions: Production[], title: string, daysAgo: number): ShowDate | undefined {
  const production = productions.find(({ work }) => inLanguage(work.title, 'de') === title);
  const day = DateTime.now().startOf('day').minus({ days: daysAgo });
  // The houses are closed on Mondays.
  const open = day.weekday === 1 ? day.minus({ days: 1 }) : day;
  return (
    production && {
      ...usualEvening(open, production, seededRandom(production.id)),
      id: `${production.id}00`,
      production,
    }
  );
}

/** Passes over the days and the pieces that are booked already. */
function nextDate(
  programme: ShowDate[],
  house: HostId,
  inDays: number,
  bookings: Booking[],
): ShowDate | undefined {
  const now = DateTime.now();
  const suitable = programme.filter(
    ({ start, onSaleFrom, production }) =>
      production.venue.id === house &&
      onSaleFrom < now &&
      bookings.every(
        ({ date }) => date.production !== production && date.start.toISODate() !== start.toISODate(),
      ),
  );
  return suitable.find(({ start }) => start > now.plus({ days: inDays })) ?? suitable.at(-1);
}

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
      // Ignored: the seat's own category counts.
      ticketCategoryId: 0,
      priceRuleGroupId: priceList ?? regularPrices.id,
      assignedUser: guest ? { userEmail: guest } : undefined,
    })),
  });
  const say = (text?: Localized) => text && inLanguage(text, language);
  return seatReservations.map((seat, index) => {
    const { cancelled, seatComment, additionalSectionInfo, ticketComment } = tickets[index];
    return {
      ...seat,
      cancelled,
      comment: say(seatComment) ?? seat.comment,
      additionalSectionInfo: say(additionalSectionInfo),
      ticketComment: say(ticketComment),
    };
  });
}
