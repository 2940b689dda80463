/*
 * Runs `seatLabels` over a table of places, with a few fixed words instead of translations, and
 * compares the labels joined by bars. The rows cover names that get a word in front, names that
 * already hold it, absent parts, numeric rows and seats, and free seating.
 */
import { expect, it } from 'vitest';
import type { SeatPlace } from './seat-labels';
import { seatLabels } from './seat-labels';

const WORDS: Record<string, string> = {
  'ticket-item.freeSeating': 'Free seating',
  'ticketcontainer.row-fallback': 'Row',
  'ticketcontainer.BOX': 'Box',
  'ticketcontainer.seat': 'Seat',
};

/** An underscore stands for a blank at which no line ends. */
it.each<{ place: SeatPlace; freeSeating?: boolean; labels: string }>([
  {
    place: { ticketCategoryName: 'Category 1', sectorName: 'Stalls', row: '3', number: '12' },
    labels: 'Category 1 | Stalls | Row_3 | Seat_12',
  },
  { place: { row: 'Loge 4', rowTicketLabelType: 'BOX', number: '2' }, labels: 'Box Loge_4 | Seat_2' },
  { place: { row: '5', rowTicketLabelType: 'TABLE' as 'ROW', number: '2' }, labels: 'Row_5 | Seat_2' },
  { place: { row: 'Last row', number: 'Folding seat' }, labels: 'Last_row | Folding_seat' },
  { place: { sectorName: 'Gallery', number: '7' }, labels: 'Gallery | Seat_7' },
  { place: { row: 3, number: 12 }, labels: 'Row_3 | Seat_12' },
  {
    place: { ticketCategoryName: 'Standing', row: '1', number: '1' },
    freeSeating: true,
    labels: 'Standing | Free seating',
  },
  { place: { ticketCategoryName: 'Free seating' }, freeSeating: true, labels: 'Free seating' },
])('calls $place "$labels"', ({ place, freeSeating = false, labels }) => {
  // A key without a word comes back unchanged, and by that `seatLabels` knows a row type without a
  // text: "ticketcontainer.TABLE" equals its own key, so row 5 becomes "Row 5".
  const line = seatLabels(place, freeSeating, (key) => WORDS[key] ?? key).join(' | ');
  expect(line.replaceAll('\u00a0', '_')).toBe(labels);
});
