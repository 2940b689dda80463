/*
 * Keeps the coloured tags that events carry and works out which of them a production gets. The
 * genre decides the first tag, and the work and the venue may each add one more. The tags for sign
 * language and talks belong to the full list but not to that derivation.
 */
import type { Localized } from './language.ts';
import type { Production } from './production.ts';
import type { Genre } from './works/index.ts';

export interface LabelledTag {
  id: number;
  label: Localized;
  color: string;
}

/** The first tag of an event colours its days in the calendar. */
export const genreTags: Record<Genre, LabelledTag> = {
  OPERA: { id: 51, label: { de: 'Oper', en: 'Opera' }, color: '#8c1d4f' },
  CONCERT: { id: 52, label: { de: 'Konzert', en: 'Concert' }, color: '#1d5c6b' },
  BALLET: { id: 53, label: { de: 'Ballett', en: 'Ballet' }, color: '#c0503a' },
  THEATRE: { id: 54, label: { de: 'Schauspiel', en: 'Theatre' }, color: '#8a6410' },
};
export const familyTag: LabelledTag = {
  id: 55,
  label: { de: 'Für Familien', en: 'For families' },
  color: '#1e7b45',
};
export const openAirTag: LabelledTag = {
  id: 56,
  label: { de: 'Unter freiem Himmel', en: 'Open air' },
  color: '#5a4fb0',
};

/** A tag for single evenings, not for whole events. */
export const signLanguageTag: LabelledTag = {
  id: 57,
  label: { de: 'Gebärdensprache', en: 'Sign language' },
  color: '#2f6db5',
};
export const talkTag: LabelledTag = {
  id: 58,
  label: { de: 'Einführung', en: 'Introductory talk' },
  color: '#6b5b4b',
};

export const allTags = [...Object.values(genreTags), familyTag, openAirTag, signLanguageTag, talkTag];

/**
 * The genre tag has to stay in front because the first tag gives the calendar its colour. A family
 * opera at an open-air venue gets the ids 51, 55 and 56; with neither flag set, only 51 remains.
 */
export const tagsOf = ({ genre, work, venue }: Production): LabelledTag[] => [
  genreTags[genre],
  ...(work.family ? [familyTag] : []),
  ...(venue.openAir ? [openAirTag] : []),
];
