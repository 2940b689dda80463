import type { Seat, SeatReservation } from '@app/core/records';

export type SeatPlace = Pick<
  SeatReservation,
  'ticketCategoryName' | 'sectorName' | 'row' | 'rowTicketLabelType' | 'number' | 'comment'
>;

/** A seat of a plan, before it is reserved. */
export const placeOfSeat = ({ seatNumber, row, ...seat }: Partial<Seat>): SeatPlace => ({
  ...seat,
  row: row === '-' ? undefined : row,
  number: seatNumber,
});

/** Where a seat is, from its price category down to its number. Some houses call their rows "Row 3" themselves. */
export function seatLabels(
  { ticketCategoryName, sectorName, rowTicketLabelType, ...place }: SeatPlace,
  freeSeating: boolean,
  text: (key: string) => string,
): string[] {
  const [row, number] = [place.row, place.number].map((label) => label?.toString());
  const kind = `ticketcontainer.${rowTicketLabelType}`;
  const withWord = (name: string | undefined, word: string) =>
    !name || name.toLowerCase().includes(word.toLowerCase()) ? name : `${word} ${name}`;

  // A line never ends between "Seat" and its number. Long names of rows need their other blanks.
  const unbroken = (label?: string) => label?.replace(/ (?=\S+$)/, '\u00a0');

  const labels = freeSeating
    ? [ticketCategoryName, sectorName, text('ticket-item.freeSeating')]
    : [
        ticketCategoryName,
        sectorName,
        unbroken(
          row && text(kind) !== kind
            ? `${text(kind)} ${row}`
            : withWord(row, text('ticketcontainer.row-fallback')),
        ),
        unbroken(withWord(number, text('ticketcontainer.seat'))),
      ];
  // Where people sit as they like, the only category may be called just that.
  return [...new Set(labels)].filter((label) => !!label) as string[];
}
