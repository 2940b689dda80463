/*
 * Gathers what can be attached to an event or a ticket: coloured tags, promotions, a quota for
 * friends of the house and lines from the press, each text in German and English. Nearly all of it
 * is constant data that is built once on loading. The one function, tagsOf, reads a production's
 * genre, work and venue and answers with the shared tag objects themselves, so a change to one of
 * them would show wherever it is used.
 */
import { PromotionPosition } from '../../src/app/core/records/enums.ts';
import type { PromotionId, QuotaId } from '../../src/app/core/records/index.ts';
import type { Localized } from './language.ts';
import type { Production } from './production.ts';
import type { Genre } from './works/index.ts';

interface LabelledTag {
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

/**
 * Runs on loading, so it has to stand below the three constants it reads. The order is 51 to 54,
 * then 55 and 56. A new genre gets in by itself, while another single tag has to be added here by
 * hand.
 */
export const allTags = [...Object.values(genreTags), familyTag, openAirTag];

/**
 * The genre comes first because the calendar takes its colour from the first tag. A family ballet
 * in the open air gets 53, 55 and 56, an indoor opera for adults just 51.
 */
export const tagsOf = ({ genre, work, venue }: Production): LabelledTag[] => [
  genreTags[genre],
  ...(work.family ? [familyTag] : []),
  ...(venue.openAir ? [openAirTag] : []),
];

export interface PromotionOffer {
  id: PromotionId;
  tag: Localized;
  label: Localized;
  description: Localized;
  position: PromotionPosition;
  /**
   * Only the family promotion sets it, to the same green as familyTag. The value is written out in
   * both places, so change them together.
   */
  highlightColor?: string;
}

/**
 * With satisfies, the entries are checked as offers but the keys stay known: promotions.lastRow
 * compiles and a misspelt key does not. A plain Record annotation would let any key through.
 */
export const promotions = {
  under27: {
    id: 61,
    tag: { de: 'U27', en: 'U27' },
    label: { de: 'Unter 27: halber Preis', en: 'Under 27: half price' },
    description: {
      de: 'Für alle, die am Tag der Vorstellung noch nicht 27 sind.',
      en: 'For everyone who is not yet 27 on the day of the performance.',
    },
    position: PromotionPosition.LIST,
  },
  family: {
    id: 62,
    tag: { de: 'Familie', en: 'Family' },
    label: { de: 'Familienpreis: Kinder zahlen 10 €', en: 'Family price: children pay €10' },
    description: {
      de: 'Für bis zu drei Kinder in Begleitung einer erwachsenen Person.',
      en: 'For up to three children with one adult.',
    },
    position: PromotionPosition.LIST,
    highlightColor: '#1e7b45',
  },
  lastRow: {
    id: 63,
    tag: { de: 'Heute zu zweit', en: 'Two for one' },
    label: { de: 'Zu zweit: zwei Karten, ein Preis', en: 'Two for one: two tickets, one price' },
    description: { de: 'Solange es Plätze gibt.', en: 'As long as there are seats.' },
    position: PromotionPosition.PERFORMANCE,
  },
} satisfies Record<string, PromotionOffer>;

/** Seats that a house keeps back for its friends. */
export const friendsQuota: { id: QuotaId; label: Localized; description: Localized } = {
  id: 71,
  label: { de: 'Freundeskreis', en: 'Friends of the house' },
  description: {
    de: 'Plätze, die für Mitglieder des Freundeskreises reserviert sind.',
    en: 'Seats that are reserved for friends of the house.',
  },
};

/** From the local papers. */
export const pressQuotes: { quote: Localized; source: string }[] = [
  {
    quote: {
      de: 'Nach der Pause kam niemand zu spät zurück.',
      en: 'After the interval, nobody was late back.',
    },
    source: 'Marenauer Seeblatt',
  },
  {
    quote: {
      de: 'So leise war es im Saal zuletzt beim Stromausfall.',
      en: 'The house has not been this quiet since the power cut.',
    },
    source: 'Hohenqueller Bote',
  },
  {
    quote: {
      de: 'Man geht hinaus und möchte gleich wieder hinein.',
      en: 'You walk out and want to walk straight back in.',
    },
    source: 'Die Uferzeitung',
  },
  {
    quote: {
      de: 'Ein Abend wie ein offenes Fenster.',
      en: 'An evening like an open window.',
    },
    source: 'Marenauer Seeblatt',
  },
];
