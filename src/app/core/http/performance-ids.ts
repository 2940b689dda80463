/** What the records below a field call the id of their performance. */
const ID_NAMES: Record<string, string> = {
  relevantPerformances: 'id',
  selectedPerformance: 'id',
  performancePromotionEvent: 'a',
  performancePromotionTicketCategory: 'a',
  performancePromotionQuota: 'a',
};

/** Reservations go back to the back end, which wants them as it has sent them. */
const SENT_BACK = new Set(['selected', 'previous', 'alternatives', 'performanceReservation']);

/**
 * Some back ends send the ids of performances as numbers. The app knows them as texts, from its addresses too, and the
 * two never compare equal.
 */
export function performanceIdsToText(value: unknown, idName = 'performanceId'): void {
  if (typeof value !== 'object' || value === null) return;
  const fields = value as Record<string, unknown>;
  for (const name in fields) {
    if (SENT_BACK.has(name)) continue;
    const field = fields[name];
    if (typeof field !== 'number') {
      performanceIdsToText(field, Array.isArray(value) ? idName : ID_NAMES[name]);
    } else if (name === idName || name === 'performanceId') {
      fields[name] = String(field);
    }
  }
}
