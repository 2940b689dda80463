/*
 * Looks up what a customer has booked and answers with order records, a drawn ticket, a list of
 * files to share or a wallet pass. Two lookups sit beneath the routes: findBooking goes by the
 * booking's number, findTicket by partner, partner order and ticket. Both search just the bookings
 * of the customer behind the request, so a number that belongs to somebody else ends in notFound
 * like one that doesn't exist.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { OrderItem, QueryResult, TicketShareables } from '../../src/app/core/records/index.ts';
import { posterOf } from '../images/posters.ts';
import { drawTicket } from '../images/tickets.ts';
import type { Language } from '../season/language.ts';
import { inLanguage, localeOf } from '../season/language.ts';
import { partnerOf } from '../season/partners.ts';
import { toIso } from '../season/records/performances.ts';
import { streetMap } from '../season/records/pictures.ts';
import { notFound } from '../server/errors.ts';
import { flag, languageOf, readQuery, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import type { Booking } from './bookings.ts';
import { bookingsOf, currentOrPast, partnerOrderIdOf, ticketIdOf, toOrderItem } from './bookings.ts';
import { placeOf } from './reservation-lines.ts';

/**
 * The names of these parameters have to match those that findTicket takes from the path.
 */
const ONE_TICKET = '/order/external/:partnerId/:partnerOrderId/:ticketId';

/** The customer's tickets, to look at and to take along. */
export function ticketCalls(state: State): Hono {
  function findBooking(c: Context): Booking {
    const id = wholeNumber(c.req.param(), 'id');
    const booking = bookingsOf(state, customerOf(state, c)).find((each) => each.id === id);
    if (!booking) throw notFound(`You have no tickets with the number ${id}.`);
    return booking;
  }

  // The language decides the wording of the seat. It is the request's own unless a route passes
  // another, as the one for the drawn ticket does.
  function findTicket(c: Context, language = languageOf(c)) {
    const { partnerId, partnerOrderId, ticketId = '' } = c.req.param();
    const booking = bookingsOf(state, customerOf(state, c)).find(
      (each) =>
        partnerOrderIdOf(each) === partnerOrderId && String(partnerOf(each.date.production).id) === partnerId,
    );
    // A ticket's id is worked out from the booking and the seat's position, so the seats have to
    // come in the same order in every language, or an id would lead to another seat.
    const seat = booking?.seats(language).find((_, index) => ticketIdOf(booking, index) === ticketId);
    if (!booking || !seat) throw notFound(`You have no ticket ${ticketId}.`);
    return { ticketId, date: booking.date, seat };
  }

  return new Hono()
    .get('/order/mytickets', (c) => {
      const account = customerOf(state, c);
      const found = currentOrPast(bookingsOf(state, account), flag(readQuery(c), 'archive'));
      return c.json<QueryResult<OrderItem>>(pageOf(c, found, toOrderItem(state, c, account)));
    })
    .get('/order/mytickets/:id', (c) =>
      c.json<OrderItem>(toOrderItem(state, c, customerOf(state, c))(findBooking(c))),
    )
    .post('/order/mytickets/:id/resend', (c) => {
      // Called for its error alone: a number that isn't among the customer's bookings stops here,
      // before the empty answer.
      findBooking(c);
      return c.body(null, 204);
    })
    .get(`${ONE_TICKET}/shareables`, (c) => {
      const language = languageOf(c);
      const { ticketId, date } = findTicket(c);
      const { work, venue } = date.production;
      // Each run of characters other than letters and digits becomes one hyphen, so "The Magic
      // Flute" gives "The-Magic-Flute"; umlauts stay, as they are letters.
      const title = inLanguage(work.title, language).replaceAll(/[^\p{L}\d]+/gu, '-');
      const map = streetMap(venue);
      // The ticket, and the way to the house.
      const files = [
        { url: `ticket/${language}`, name: `${title}-${ticketId}.svg` },
        ...(map ? [{ url: map.src, name: `${venue.name}.svg` }] : []),
      ];
      // A relative address replaces the last part of the request's own: ".../shareables" with
      // "ticket/de" becomes ".../ticket/de". This works because both routes share the prefix
      // ONE_TICKET.
      return c.json<TicketShareables>({
        files: files.map(({ url, name }) => ({ url: new URL(url, c.req.url).href, name })),
      });
    })
    .get(`${ONE_TICKET}/ticket/:language{de|en}`, (c) => {
      // The request for a file doesn't carry the app's language, so the address names it.
      const language = c.req.param('language') as Language;
      // The pattern in the route lets through "de" and "en" alone, which is why the cast above
      // holds.
      const { ticketId, date, seat } = findTicket(c, language);
      const { production, start } = date;
      const { venue } = production;
      // The last line is the place for a seat that has a row, and the name of the ticket category
      // for one without.
      const ticket = drawTicket({
        poster: posterOf(production, language),
        lines: [
          start.setLocale(localeOf(language)).toFormat('ccc, ff'),
          venue.name,
          venue.address,
          seat.row ? placeOf(seat, language) : (seat.ticketCategoryName ?? ''),
        ],
        ticketId,
      });
      return c.body(ticket, 200, { 'Content-Type': 'image/svg+xml' });
    })
    .get(`${ONE_TICKET}/wallet`, (c) => {
      // The ticket's id becomes both the serial number and the message in the QR code, so the pass
      // and the drawn ticket go by the same id.
      const { ticketId, date } = findTicket(c);
      // What a pass is about. A real one is a signed archive, with pictures.
      const pass = {
        formatVersion: 1,
        serialNumber: ticketId,
        description: inLanguage(date.production.work.title, languageOf(c)),
        relevantDate: toIso(date.start),
        barcodes: [{ format: 'PKBarcodeFormatQR', message: ticketId, messageEncoding: 'iso-8859-1' }],
      };
      return c.body(JSON.stringify(pass), 200, { 'Content-Type': 'application/vnd.apple.pkpass' });
    });
}
