import type { AppConfig } from '@app/core/config/saleschannel-config';
import type { AdditionalEventInfo, EventItem, Tag } from '@app/core/records';
import { EAttendingType } from '@app/core/records';
import { FilterTagsPipe } from '@app/shared/pipes/filter-tags.pipe';

/** More chips would push the date off a card. */
const MAX_PROMOTION_CHIPS = 2;

/** The categories of an event and of its selected date; where both name one, the date's own wording stands. */
export function categoryTags({ additionalEventInfo, selectedPerformance }: EventItem): Tag[] {
  return new FilterTagsPipe().transform(additionalEventInfo?.tags, selectedPerformance?.tags);
}

/** The promotions that a card or a row has room for. Those without a label are offered elsewhere. */
export function promotionChips<T extends { tagLabel?: string }>(
  promotions: readonly T[] | null | undefined,
): T[] {
  return (promotions ?? []).filter(({ tagLabel }) => tagLabel).slice(0, MAX_PROMOTION_CHIPS);
}

/** How many people, or how many of the user's friends, have something in common. */
export interface AttendanceCount {
  what: 'attending' | 'interested';
  count: number;
  /** The keys of the texts after the number: "friends" and "are attending". */
  noun: string;
  verb: string;
}

/** Who goes to an event and who has it on the wish list, as far as the edition counts them and there are enough. */
export function attendanceCounts(
  info: AdditionalEventInfo | undefined,
  { attendingIndicator, wishlistIndicator }: Pick<AppConfig, 'attendingIndicator' | 'wishlistIndicator'>,
): AttendanceCount[] {
  const counters = [
    {
      what: 'attending',
      indicator: attendingIndicator,
      people: info?.soldTicketsCount,
      friends: info?.soldFriendsTicketsCount,
    },
    {
      what: 'interested',
      indicator: wishlistIndicator,
      people: info?.userFavouritesCount,
      friends: info?.friendsFavouritesCount,
    },
  ] as const;

  return counters.flatMap(({ what, indicator, people, friends }) => {
    const who = indicator?.type;
    const count = who === EAttendingType.General ? people : friends;
    if (!who || typeof count !== 'number' || count < indicator.lowerLimit) return [];
    const texts = `performance.attendance.${count === 1 ? 'singular' : 'plural'}`;
    return [{ what, count, noun: `${texts}.${who}`, verb: `${texts}.${what}` }];
  });
}
