import { Hono } from 'hono';
import type { Message, QueryResult } from '../../src/app/core/records/index.ts';

export function messageCalls(): Hono {
  const inbox: QueryResult<Message> = { items: [], resultsCount: 0, totalCount: 0 };
  return new Hono()
    .get('/messages', (c) => c.json(inbox))
    .get('/messages/count', (c) => c.json({ resultsCount: inbox.resultsCount }));
}
