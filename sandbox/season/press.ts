import type { Localized } from './language.ts';

/** Where a review was printed, the sentence that the posters quote, and how it goes on. */
export const reviews: { source: string; quote: Localized; rest: Localized }[] = [
  {
    source: 'Marenauer Seeblatt',
    quote: {
      de: 'Nach der Pause kam niemand zu spät zurück.',
      en: 'After the interval, nobody was late back.',
    },
    rest: {
      de: 'Wer das Publikum dieser Stadt kennt, weiß, was das heißt. Am Ende standen erst drei, dann dreißig, dann alle.',
      en: 'If you know this city’s audience, you know what that means. In the end three people stood up, then thirty, then everyone.',
    },
  },
  {
    source: 'Hohenqueller Bote',
    quote: {
      de: 'So leise war es im Saal zuletzt beim Stromausfall.',
      en: 'The house has not been this quiet since the power cut.',
    },
    rest: {
      de: 'Selbst der Herr mit den Hustenbonbons in Reihe vier vergaß zu knistern. Danach wollte niemand als Erster klatschen, und dann hörte niemand auf.',
      en: 'Even the gentleman with the cough drops in row four forgot to rustle. Afterwards nobody wanted to clap first, and then nobody wanted to stop.',
    },
  },
  {
    source: 'Die Uferzeitung',
    quote: {
      de: 'Man geht hinaus und möchte gleich wieder hinein.',
      en: 'You walk out and want to walk straight back in.',
    },
    rest: {
      de: 'Zwei Kleinigkeiten hatten wir uns notiert. Der Zettel liegt noch an der Garderobe.',
      en: 'We had written down two small complaints. The note is still at the cloakroom.',
    },
  },
  {
    source: 'Marenauer Seeblatt',
    quote: {
      de: 'Ein Abend wie ein offenes Fenster.',
      en: 'An evening like an open window.',
    },
    rest: {
      de: 'Wer glaubt, das Stück zu kennen, kennt es seit gestern neu. Unser Rat: früh buchen, spät nach Hause gehen.',
      en: 'If you think you know the piece, you have to think again since last night. Our advice: book early, go home late.',
    },
  },
];
