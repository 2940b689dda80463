import type { CartReservation, Credit } from '../checkout';

/** What is left to pay: credits pay for tickets only, never for fees or shipping. */
export function amountToPayWithCredits(
  reservation: Pick<CartReservation, 'executedTicketPriceAmount' | 'executedShoppingCartAmount'>,
  selectedCredits: Iterable<Pick<Credit, 'credits' | 'spentCredits'>>,
): number {
  const tickets = reservation.executedTicketPriceAmount;
  const rest = reservation.executedShoppingCartAmount - tickets;

  let openTickets = tickets;
  for (const { credits, spentCredits } of selectedCredits) {
    openTickets -= credits - spentCredits;
  }
  return roundToCents(Math.max(0, openTickets) + rest);
}

/** 20.3 - 10.1 - 10.2 leaves 3.5e-15, which would send a fully covered cart to the card form. */
export function roundToCents(amount: number): number {
  return Math.round(amount * 100) / 100;
}
