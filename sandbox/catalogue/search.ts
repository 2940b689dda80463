import { Hono } from 'hono';
import type { QueryResult, SearchResultItem } from '../../src/app/core/records/index.ts';
import type { Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { findDates, mentions } from '../season/programme.ts';
import { allTags } from '../season/tags.ts';
import { languageOf, optional, readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';

const MOST_RESULTS = 30;

/** One search for categories, houses and events. */
export function searchCalls({ season: { programme, venues } }: State): Hono {
  return new Hono().get('/queryitem/client/globalsearch', (c) => {
    const language = languageOf(c);
    const say = (words: Localized) => inLanguage(words, language);
    const keywords = optional(text, readQuery(c), 'searchterm');
    const found: SearchResultItem[] = keywords
      ? [
          ...allTags
            .filter(({ label }) => mentions([label], keywords))
            .map(({ id, label }) => ({
              id,
              title: say(label),
              subLabels: [say(label)],
              appRoute: 'events',
              resultsource: 'TAG',
              queryUri: '/events',
              queryData: {
                queryItemId: id,
                tagids: [id],
                basic: true,
                additional: true,
                sortByDate: true,
                limit: 24,
              },
            })),
          ...[...venues.values()]
            .filter(({ name, address }) => mentions([name, address], keywords))
            .map(({ id, name, motto, address }) => ({
              id,
              subLabels: [name, say(motto), address],
              appRoute: `hostdetails/${id}`,
              resultsource: 'HOST',
            })),
          ...findDates(programme, { language, keywords, byDate: true }).map(({ id, production }) => ({
            id: production.id,
            subLabels: [say(production.work.title), say(production.work.author), production.venue.name],
            appRoute: `performances/${production.id}/${id}`,
            resultsource: 'EVENT',
          })),
        ]
      : [];
    const items = found.slice(0, MOST_RESULTS);
    return c.json<QueryResult<SearchResultItem>>({
      items,
      resultsCount: items.length,
      totalCount: found.length,
    });
  });
}
