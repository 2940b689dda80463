import { Hono } from 'hono';
import type { QueryItem } from '../src/app/core/records/index.ts';
import { notFound } from './errors.ts';
import { readQuery, wholeNumber } from './input.ts';

const queryItems: QueryItem[] = [
  {
    id: 50,
    uri: '/queryitem/client',
    title: 'Ein Blick hinter den Vorhang',
    actionType: 'QUERYITEMACTION',
    appRoute: 'video-page',
    videoId: 'lakmora-01',
  },
];

/** The tiles that editors put together. */
export function queryItemCalls(): Hono {
  return new Hono().get('/queryitem/client/singleitem', (c) => {
    const id = wholeNumber(readQuery(c), 'queryItemId');
    const queryItem = queryItems.find((candidate) => candidate.id === id);
    if (!queryItem) throw notFound(`There is no query item ${id}.`);
    return c.json(queryItem);
  });
}
