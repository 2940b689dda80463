import type { PreOrder } from '@app/core/records';

const MINUTE_MS = 60_000;

/** The moment at which an entry may be drawn next. Draws that find no winner are repeated. */
export function nextDraw(
  {
    processingDate = '',
    minutesBetweenProcessing,
  }: Pick<PreOrder, 'processingDate' | 'minutesBetweenProcessing'>,
  now = Date.now(),
): number | undefined {
  const first = Date.parse(processingDate);
  if (first > now) return first;
  const interval = (minutesBetweenProcessing ?? 0) * MINUTE_MS;
  return interval && first ? first + interval * (Math.floor((now - first) / interval) + 1) : undefined;
}
