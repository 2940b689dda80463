import type { ActivatedCredit, CartReservation, Credit } from '../checkout';

/** What is left to pay: credits pay for tickets only, never for fees or shipping. */
export function amountToPayWithCredits(
  reservation: Pick<CartReservation, 'executedTicketPriceAmount' | 'executedShoppingCartAmount'>,
  selectedCredits: Iterable<Pick<Credit, 'credits' | 'spentCredits'>>,
): number {
  const { executedTicketPriceAmount: tickets = 0, executedShoppingCartAmount: total = 0 } = reservation;
  const rest = total - tickets;

  let openTickets = tickets;
  for (const credit of selectedCredits) {
    openTickets -= availableCredit(credit);
  }
  return roundToCents(Math.max(0, openTickets) + rest);
}

/** What each credit pays of the tickets. The first is used up before the next is touched. */
export function activateCredits(selectedCredits: Iterable<Credit>, ticketAmount: number): ActivatedCredit[] {
  let openTickets = ticketAmount;
  return Array.from(selectedCredits, (credit) => {
    const available = availableCredit(credit);
    const amount = roundToCents(Math.min(available, openTickets));
    openTickets -= amount;
    const { id, label, currency } = credit;
    return { id, label, currency, amount, remaining: roundToCents(available - amount) };
  });
}

export function availableCredit({
  credits,
  spentCredits = 0,
}: Pick<Credit, 'credits' | 'spentCredits'>): number {
  return roundToCents(credits - spentCredits);
}

/** Some credits are only for larger orders. */
export function isSpendable({ minimumPayment = 0 }: Credit, ticketAmount: number): boolean {
  return minimumPayment <= roundToCents(ticketAmount);
}

/** 20.3 - 10.1 - 10.2 leaves 3.5e-15, which would send a fully covered cart to the card form. */
export function roundToCents(amount: number): number {
  return Math.round(amount * 100) / 100;
}
