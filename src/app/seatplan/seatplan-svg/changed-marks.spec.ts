/*
 * Checks which seats lose and gain a mark between two lists, each written as a short string.
 */
import { expect, it } from 'vitest';
import { changedMarks } from './changed-marks';

/** "+" stands for a gap seat. */
const seats = (text: string) =>
  [...text.matchAll(/(\w)(\+?)/g)].map(([, externalId, gap]) => ({
    externalId,
    ...(gap && { gapSeat: true }),
  }));

// Swapped gap states put both seats in both lists; a mere change of order puts none in either.
it.each([
  { previous: 'ab', current: 'bc', lost: 'a', gained: 'c' },
  { previous: '', current: 'ab+', lost: '', gained: 'ab+' },
  { previous: 'ab+', current: 'a+b', lost: 'ab+', gained: 'a+b' },
  { previous: 'ab+', current: 'b+a', lost: '', gained: '' },
])(
  'from $previous to $current "$lost" loses its mark and "$gained" gets one',
  ({ previous, current, lost, gained }) => {
    expect(changedMarks(seats(previous), seats(current))).toEqual({
      lost: seats(lost),
      gained: seats(gained),
    });
  },
);
