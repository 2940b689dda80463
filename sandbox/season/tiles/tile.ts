import { ActionType } from '../../../src/app/core/records/enums.ts';
import type {
  AppearanceInApp,
  QueryItem,
  QueryItemData,
  RegionId,
} from '../../../src/app/core/records/index.ts';
import type { MotifName } from '../../images/illustrations.ts';
import { illustration } from '../../images/illustrations.ts';
import type { PaletteName } from '../../images/motifs.ts';
import type { Localized } from '../language.ts';

/** What editors put on a page. The app calls it a query item. */
export interface Tile extends Omit<
  QueryItem,
  'id' | 'uri' | 'title' | 'subtitle' | 'priority' | 'appearanceInApp' | 'appearanceInAppJson'
> {
  title: Localized;
  subtitle?: Localized;
  look?: Look;
  /** Without one, it is shown in every region. */
  regionId?: RegionId;
}

export interface Look {
  card?: AppearanceInApp['interstitialType'];
  title?: Localized;
  subtitle?: Localized;
  description?: Localized;
  button?: Localized;
  colour?: string;
  /** The paragraphs of its info page, as HTML. */
  text?: Localized;
}

/** A list of events, the next ones first. */
export const eventList = (query: QueryItemData) => ({
  actionType: ActionType.EventAction,
  appRoute: 'events',
  queryUri: '/events',
  queryData: { limit: 24, basic: true, additional: true, sortByDate: true, ...query },
});

export const hostList = (query: QueryItemData = {}) => ({
  actionType: ActionType.HostAction,
  appRoute: 'hosts',
  queryUri: '/hostscache',
  queryData: { basic: true, additional: true, ...query },
});

export const tileList = (groupId: number) => ({
  actionType: ActionType.QueryItemAction,
  appRoute: 'categories',
  queryUri: '/queryitem/client',
  queryData: { groupId },
});

/** The picture above a list of events. */
export const listHeader = (motif: MotifName, palette: PaletteName) => ({
  src: illustration(motif, palette, 'listHeader'),
});
