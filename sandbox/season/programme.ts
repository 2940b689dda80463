import { DateTime } from 'luxon';
import type { EventId, HostId, RegionId } from '../../src/app/core/records/index.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import type { Production, ShowDate } from './production.ts';
import { timeZone } from './regions.ts';
import { tagsOf } from './tags.ts';

/** What somebody is looking for. What is missing or empty leaves the choice open. */
export interface ProgrammeSearch {
  /** The language in which `promotionTags` name the promotions. */
  language: Language;
  /** The earliest moment at which an evening may begin. By default now. */
  from?: DateTime;
  /** How many days after the first one to go on. The last one counts in full. */
  days?: number;
  /** Goes on beyond `days` while there is little to show. */
  stretch?: boolean;
  /** Finds every date of an event, not only the first. */
  eachDate?: boolean;
  /** Otherwise the best-loved events come first. */
  byDate?: boolean;
  regionIds?: RegionId[];
  hostIds?: HostId[];
  eventIds?: EventId[];
  tagIds?: number[];
  promotionTags?: string[];
  keywords?: string;
}

/** What a phone shows at once, and a little more. */
const SCREENFUL = 12;

/** `programme` is in the order of its dates. */
export function findDates(programme: ShowDate[], search: ProgrammeSearch): ShowDate[] {
  const { from = DateTime.now(), days, stretch, eachDate, byDate } = search;
  const start = from.startOf('second').toMillis();
  const end = days === undefined ? Infinity : from.setZone(timeZone).plus({ days }).endOf('day').toMillis();
  const isWanted = matcher(search);
  const seen = new Set<EventId>();
  const found: ShowDate[] = [];
  for (const date of programme) {
    const time = date.start.toMillis();
    if (time > end && !(stretch && found.length < SCREENFUL)) break;
    const { id } = date.production;
    if (time < start || (!eachDate && seen.has(id)) || !isWanted(date)) continue;
    seen.add(id);
    found.push(date);
  }
  return byDate ? found : found.sort((a, b) => b.production.fans - a.production.fans);
}

function matcher(search: ProgrammeSearch): (date: ShowDate) => boolean {
  const { language, regionIds, hostIds, eventIds, tagIds, promotionTags, keywords } = search;
  const allows = <T>(wanted: T[] = [], values: T[]) =>
    wanted.length === 0 || values.some((value) => wanted.includes(value));
  return ({ production, promotions, tags = [] }) =>
    allows(regionIds, [production.venue.regionId]) &&
    allows(hostIds, [production.venue.id]) &&
    allows(eventIds, [production.id]) &&
    allows(
      tagIds,
      [...tagsOf(production), ...tags].map(({ id }) => id),
    ) &&
    allows(
      promotionTags,
      promotions.map(({ tag = '' }) => inLanguage(tag, language)),
    ) &&
    (!keywords || isAbout(production, keywords));
}

/** Every word occurs in the titles, the names or the house. */
const isAbout = ({ work, venue, cast }: Production, keywords: string) =>
  mentions([work.title, work.author, venue.name, ...cast.map(({ name }) => name)], keywords);

/** Capitals, accents and the order of the words don't matter. */
export function mentions(texts: Localized[], keywords: string): boolean {
  const content = plain(texts.flatMap((text) => [inLanguage(text, 'de'), inLanguage(text, 'en')]).join(' '));
  return plain(keywords)
    .split(/\s+/)
    .every((word) => content.includes(word));
}

/** Small letters without accents. */
export const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();
