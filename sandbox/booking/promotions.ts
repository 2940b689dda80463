/*
 * Serves the tag labels of the season's promotions and the ties between given dates and their
 * promotions. The labels follow the language of the request. The ties are built by
 * toPerformancePromotion, which takes an optional function that picks the promotions of each date.
 */
import { Hono } from 'hono';
import type { PerformancePromotion } from '../../src/app/core/records/index.ts';
import { findDate } from '../catalogue/events.ts';
import { inLanguage } from '../season/language.ts';
import { allPromotionsOf } from '../season/on-offer.ts';
import { promotions } from '../season/promotions.ts';
import { toPerformancePromotion } from '../season/records/promotions.ts';
import { flag, languageOf, listOf, readBody, readQuery, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';

export function promotionCalls(state: State): Hono {
  return new Hono()
    .get('/promotion/taglabels', (c) => {
      // The value is read but not used, so the list is the same with either setting.
      flag(readQuery(c), 'showInFilter');
      return c.json(
        Object.values(promotions).map(({ tag }) => ({ tagLabel: inLanguage(tag, languageOf(c)) })),
      );
    })
    .post('/promotion', async (c) => {
      const body = await readBody(c);
      const dates = listOf(text)(body, 'performanceIds').map((id) => findDate(state, id));
      // An empty list passes no picker at all, which leaves the choice to toPerformancePromotion.
      // With [63], a date keeps just promotion 63, if it has it.
      const wanted = listOf(wholeNumber)(body, 'promotionIds');
      return c.json<PerformancePromotion>(
        toPerformancePromotion(
          dates,
          languageOf(c),
          wanted.length ? (date) => allPromotionsOf(date).filter(({ id }) => wanted.includes(id)) : undefined,
        ),
      );
    });
}
