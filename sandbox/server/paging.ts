/*
 * Cuts one page out of a complete list by the query's `offset` and `limit`, and describes only the
 * entries on it.
 */
import type { Context } from 'hono';
import type { QueryResult } from '../../src/app/core/records/index.ts';
import { invalid } from './errors.ts';
import { optional, readQuery, wholeNumber } from './input.ts';

const LONGEST_PAGE = 1000;

/** The part of a list that the query's `offset` and `limit` ask for. */
export function pageOf<T, R>(c: Context, found: T[], describe: (entry: T) => R): QueryResult<R> {
  const query = readQuery(c);
  const offset = optional(wholeNumber, query, 'offset') ?? 0;
  const limit = optional(wholeNumber, query, 'limit') ?? LONGEST_PAGE;
  if (offset < 0 || limit < 0 || limit > LONGEST_PAGE) {
    throw invalid(`"offset" must not be negative, and "limit" be at most ${LONGEST_PAGE}.`);
  }
  const items = found.slice(offset, offset + limit).map(describe);
  // Of 25 entries, offset 20 and limit 10 give 5 items, so the counts are 5 and 25. An offset past
  // the end gives an empty page.
  return { items, resultsCount: items.length, totalCount: found.length };
}
