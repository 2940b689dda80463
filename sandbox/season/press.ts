import type { Localized } from './language.ts';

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
