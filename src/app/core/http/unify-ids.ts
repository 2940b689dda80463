/** How the records in each of these fields name the id of their performance or seat. */
const ID_NAMES: Record<string, string> = {
  relevantPerformances: 'id',
  selectedPerformance: 'id',
  performancePromotionEvent: 'a',
  performancePromotionTicketCategory: 'a',
  performancePromotionQuota: 'a',
  seats: 'id',
  seat: 'id',
};

/** Ids, and lists of them, that are numbers in some records and texts in others. */
const NUMBERS = new Set([
  'packageId',
  'contributionOptionId',
  'seatAllocationIds',
  'ticketCategoryId',
  'priceGroupId',
  'priceRuleGroupId',
  'defaultPriceRuleGroupId',
  'userId',
  'validSubscriptionIds',
]);

/** Reservations go back to the back end, which wants their performance as it has sent it. */
const SENT_BACK = new Set(['selected', 'previous', 'alternatives', 'performanceReservation']);

/**
 * Turns the ids in an answer into the types that the app uses: texts for performances and seats, numbers for others.
 * Some back ends send them the other way round, and a text never equals a number.
 */
export function unifyIds(value: unknown, idName = 'performanceId', isSentBack = false): void {
  if (typeof value !== 'object' || value === null) return;
  const fields = value as Record<string, unknown>;
  for (const name in fields) {
    const field = fields[name];
    if (NUMBERS.has(name)) {
      fields[name] = Array.isArray(field) ? field.map(toNumber) : toNumber(field);
    } else if (typeof field !== 'number') {
      unifyIds(field, Array.isArray(value) ? idName : ID_NAMES[name], isSentBack || SENT_BACK.has(name));
    } else if (!isSentBack && (name === idName || name === 'performanceId')) {
      fields[name] = String(field);
    }
  }
}

const toNumber = (id: unknown) => (typeof id === 'string' && /^\d+$/.test(id) ? Number(id) : id);
