import { Hono } from 'hono';
import { inLanguage } from '../season/language.ts';
import { promotions } from '../season/offers.ts';
import { flag, languageOf, readQuery } from '../server/input.ts';

export function promotionCalls(): Hono {
  return new Hono().get('/promotion/taglabels', (c) => {
    flag(readQuery(c), 'showInFilter');
    return c.json(Object.values(promotions).map(({ tag }) => ({ tagLabel: inLanguage(tag, languageOf(c)) })));
  });
}
