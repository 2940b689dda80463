import type { Rating } from '@app/core/records';
import { formatDateTime, parseInZone } from '@app/core/records';

const FIELDS = ['title', 'comment', 'rating', 'ratingDate', 'eventId', 'userId'] as const;

/** What the support desk needs to know about a rating: a line for each field, with a dash for what is missing. */
export function reportText(rating: Rating, labelOf: (field: string) => string): string {
  const { ratingDate } = rating;
  const values = {
    ...rating,
    ratingDate: ratingDate && formatDateTime(parseInZone(ratingDate, 'system'), 'FFF'),
  };
  return FIELDS.map((field) => `${labelOf(field)}: ${values[field] || '–'}`).join('\n');
}
