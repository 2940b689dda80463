import { ActionType } from '../../../src/app/core/records/enums.ts';
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { illustration } from '../../images/illustrations.ts';
import { lotteryExplained, lotteryRules } from './articles.ts';
import type { Tile } from './tile.ts';

/** Texts that the app opens by their ids. They stand on no page. */
export const lotteryTiles: Record<QueryItemId, Tile> = {
  1308: {
    title: { de: 'Die Regeln der Ticketlotterie', en: 'The rules of the ticket lottery' },
    actionType: ActionType.QueryItemAction,
    appRoute: 'info-page',
    look: { text: lotteryRules },
  },
  1310: {
    title: { de: 'So funktioniert die Lotterie', en: 'How the lottery works' },
    actionType: ActionType.QueryItemAction,
    appRoute: 'info-page',
    mainImage: { src: illustration('balloons', 'petrol', 'infoPage') },
    look: { text: lotteryExplained },
  },
};
