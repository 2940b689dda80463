/*
 * Describes a row of small cards and the row tile, 170, that holds them by asking for Group.Ideas.
 * Each card leads to another part of the app by its own action and route. The order on screen is
 * the one in groups.ts: an object lists keys like these in ascending order, so writing 178 before
 * 176 has no effect by itself. The two tips point to fixed performances, 90101 of event 901 and
 * 92101 of event 921, and have to change when those do.
 */
import { ActionType } from '../../../src/app/core/records/enums.ts';
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { illustration } from '../../images/illustrations.ts';
import { youngOpera } from '../donations.ts';
import { Group } from './groups.ts';
import type { Tile } from './tile.ts';
import { tileList } from './tile.ts';

/**
 * All the cards in the row share this one object, so a change here reaches each of them. `as
 * const` keeps the type of `card` at the literal 'TEXTOUTSIDE'; without it the type would widen to
 * string.
 */
const look = { card: 'TEXTOUTSIDE' } as const;

/** A row of short cuts to the other corners of the app. */
export const ideaTiles: Record<QueryItemId, Tile> = {
  170: {
    title: { de: 'Noch mehr Ideen', en: 'More ideas' },
    subtitle: { de: 'Für dich und zum Verschenken', en: 'For you, and to give away' },
    ...tileList(Group.Ideas),
  },
  171: {
    regionId: 1,
    title: { de: 'Unser Tipp: Tosca', en: 'Our pick: Tosca' },
    actionType: ActionType.PerformanceAction,
    appRoute: 'performances/901/90101',
    images: [illustration('spotlight', 'coral', 'textOutside')],
    look,
  },
  172: {
    regionId: 2,
    title: { de: 'Unser Tipp: Falstaff', en: 'Our pick: Falstaff' },
    actionType: ActionType.PerformanceAction,
    appRoute: 'performances/921/92101',
    images: [illustration('spotlight', 'gold', 'textOutside')],
    look,
  },
  173: {
    title: { de: 'Tag für Tag', en: 'Day by day' },
    actionType: ActionType.CalendarListEventAction,
    appRoute: 'app/home/calendar-list',
    images: [illustration('foyer', 'petrol', 'textOutside')],
    look,
  },
  174: {
    title: { de: 'Abende im Paket', en: 'Evenings in a package' },
    actionType: ActionType.PackageAction,
    appRoute: 'packages',
    images: [illustration('ripples', 'night', 'textOutside')],
    look,
  },
  175: {
    title: { de: 'Gutschein verschenken', en: 'Give a voucher' },
    actionType: ActionType.FlexiAction,
    appRoute: 'voucherpurchase',
    images: [illustration('balloons', 'cream', 'textOutside')],
    look,
  },
  178: {
    regionId: 1,
    title: { de: 'Junge Stimmen fördern', en: 'Help young voices' },
    actionType: ActionType.FlexiAction,
    appRoute: `/contribution-option/${youngOpera.id}`,
    images: [illustration('curtain', 'gold', 'textOutside')],
    look,
  },
  176: {
    title: { de: 'Deine Wunschliste', en: 'Your wish list' },
    actionType: ActionType.FavouriteAction,
    appRoute: 'favourites',
    images: [illustration('petals', 'wine', 'textOutside')],
    look,
  },
  177: {
    title: { de: 'Festivals: bald mehr', en: 'Festivals: more soon' },
    ...tileList(Group.Festivals),
    images: [illustration('rays', 'gold', 'textOutside')],
    look,
  },
};
