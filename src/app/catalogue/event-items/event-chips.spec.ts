/*
 * Checks which tags, promotions and head counts remain for an event's chips, and in which order.
 * The functions are called directly with bare records, so no component is rendered.
 */
import { describe, expect, it } from 'vitest';
import type { AdditionalEventInfo, EventItem } from '@app/core/records';
import { attendanceCounts, categoryTags, promotionChips } from './event-chips';

describe('the chips of an event', () => {
  it("let the date's own category take the place of the event's", () => {
    const item = {
      additionalEventInfo: {
        tags: [
          { id: 1, label: 'Opera' },
          { id: 2, label: 'Italian' },
        ],
      },
      selectedPerformance: {
        tags: [
          { id: 3, label: 'Premiere' },
          { id: 1, label: 'Opera for children' },
        ],
      },
    } as EventItem;
    // Id 1 is in both lists: the event's "Opera" drops out, and the date's wording stays in the
    // date's place, behind "Premiere".
    expect(categoryTags(item).map(({ label }) => label)).toEqual([
      'Italian',
      'Premiere',
      'Opera for children',
    ]);
    expect(categoryTags({} as EventItem)).toEqual([]);
  });

  // Promotions are filtered before the cut to two, so the empty one doesn't use up a place and
  // "U27" is left out.
  it.each([
    [
      [{ tagLabel: '2 for 1' }, {}, { tagLabel: 'Early bird' }, { tagLabel: 'U27' }],
      ['2 for 1', 'Early bird'],
    ],
    [[{ tagLabel: '' }], []],
    [undefined, []],
  ])('show the first two promotions that have a label: %j', (promotions, labels) => {
    expect(promotionChips(promotions).map(({ tagLabel }) => tagLabel)).toEqual(labels);
  });

  const info: AdditionalEventInfo = {
    soldTicketsCount: 238,
    soldFriendsTicketsCount: 3,
    userFavouritesCount: 0,
  };
  const people = (lowerLimit: number) => ({ type: 'GENERAL', lowerLimit }) as const;
  const friends = (lowerLimit: number) => ({ type: 'FRIENDS', lowerLimit }) as const;

  // The lower limit is inclusive: 3 friends pass a limit of 3 but not 4. A missing number isn't a
  // 0: the info has no friends' favourites, so even a limit of 0 adds no entry.
  it.each([
    ['everybody', people(1), people(1), info, { attending: 238 }],
    ['friends', friends(3), friends(0), info, { attending: 3 }],
    ['too few', friends(4), undefined, info, {}],
    ['nobody, where that counts', undefined, people(0), info, { interested: 0 }],
    ['nothing without numbers', people(0), people(0), undefined, {}],
  ])('count %s', (_, attendingIndicator, wishlistIndicator, info, expected) => {
    const counts = attendanceCounts(info, { attendingIndicator, wishlistIndicator });
    expect(Object.fromEntries(counts.map(({ what, count }) => [what, count]))).toEqual(expected);
  });
});
