import type { Context } from 'hono';
import { Hono } from 'hono';
import { MessageType } from '../../src/app/core/records/enums.ts';
import type { Message, QueryResult } from '../../src/app/core/records/index.ts';
import { invalid, notFound } from '../server/errors.ts';
import {
  flag,
  languageOf,
  moment,
  oneOf,
  optional,
  queriedTexts,
  readBody,
  readQuery,
  wholeNumber,
} from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf } from '../server/state.ts';
import type { DeliveredLetter } from './inbox.ts';
import { toMessage } from './inbox.ts';

const LONGEST_PAGE = 100;

/** Everybody reads their own letters. Visitors get none. */
export function messageCalls(state: State): Hono {
  return new Hono()
    .get('/messages', (c) => {
      const query = readQuery(c);
      const letters = findLetters(state, c);
      const fromDate = optional(moment, query, 'fromDate');
      const found = fromDate ? letters.filter(({ sentAt }) => sentAt >= fromDate) : pageOf(letters, query);
      const items = found.map((letter) => toMessage(letter, languageOf(c)));
      return c.json<QueryResult<Message>>({
        items,
        resultsCount: items.length,
        totalCount: letters.length,
      });
    })
    .get('/messages/count', (c) => c.json({ resultsCount: findLetters(state, c).length }))
    .patch('/messages/:id', async (c) => {
      const id = wholeNumber(c.req.param(), 'id');
      const letter = accountOf(state, c).letters?.find((own) => own.id === id);
      if (!letter) throw notFound(`You have no message ${id}.`);
      const changes = await readBody(c);
      letter.clicked = optional(flag, changes, 'clicked') ?? letter.clicked;
      letter.archived = optional(flag, changes, 'archived') ?? letter.archived;
      return c.json(toMessage(letter, languageOf(c)));
    });
}

/** The newest first. An archived one is only found by whoever asks for the archive. */
function findLetters(state: State, c: Context): DeliveredLetter[] {
  const query = readQuery(c);
  const types = queriedTexts(c, 'types').map((type) => oneOf(MessageType)({ type }, 'type'));
  const clicked = optional(flag, query, 'clicked');
  const archived = optional(flag, query, 'archived') ?? false;
  return (accountOf(state, c).letters ?? [])
    .filter(
      (letter) =>
        (!types.length || types.includes(letter.type)) &&
        (clicked ?? letter.clicked) === letter.clicked &&
        archived === letter.archived,
    )
    .sort((a, b) => b.sentAt.toMillis() - a.sentAt.toMillis());
}

function pageOf(letters: DeliveredLetter[], query: ReturnType<typeof readQuery>): DeliveredLetter[] {
  const index = optional(wholeNumber, query, 'pageIndex') ?? 0;
  const size = optional(wholeNumber, query, 'pageSize') ?? LONGEST_PAGE;
  if (index < 0 || size < 1 || size > LONGEST_PAGE) {
    throw invalid(`"pageIndex" must not be negative, and "pageSize" be from 1 to ${LONGEST_PAGE}.`);
  }
  return letters.slice(index * size, (index + 1) * size);
}
