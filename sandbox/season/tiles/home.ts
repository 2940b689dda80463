/*
 * Describes the home page's cards and event rows together with the landing pages behind two of the
 * cards. Cards spell out their action, route, pictures and look, while the rows spread eventList
 * and override its defaults. Card 141 opens landing page 60, which leads on to list 153; card 142
 * opens 61, which leads on to list 162 in genres.ts. These ids sit inside route strings, so the
 * compiler won't notice when a tile is renumbered. The order on the page comes from groups.ts, not
 * from the order here.
 */
import { ActionType } from '../../../src/app/core/records/enums.ts';
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { illustration } from '../../images/illustrations.ts';
import { membership } from '../memberships.ts';
import { familyTag, genreTags } from '../tags.ts';
import { firstVisit, hourBeforeCurtain } from './articles.ts';
import type { Tile } from './tile.ts';
import { eventList, listHeader } from './tile.ts';

/**
 * Shared by card 141, its look and landing page 60, so the page opens under the words that were
 * tapped. All of them belong to region 1. The motto of house 11 reads the same but is a separate
 * string.
 */
const byTheWater = { de: 'Große Oper am Wasser', en: 'Grand opera by the water' };
/**
 * The counterpart for region 2, used by card 142 and landing page 61. The cards 141 and 142 are
 * neighbours in Group.Home, and their regions keep them from appearing together.
 */
const amongTheHills = { de: 'Musik zwischen den Hügeln', en: 'Music among the hills' };
/**
 * Used by tile 50, which opens a video: its `videoId` says which one, since the route `video-page`
 * is the same for any video.
 */
const behindTheCurtain = { de: 'Ein Blick hinter den Vorhang', en: 'A look behind the curtain' };
/**
 * Title of tile 143 and of its card. The tile needs two crops of one motif, `article` for the card
 * and `infoPage` for the head of the page, and only the second carries credits. Its look also
 * holds the whole article as `text`, so card and page come from one tile.
 */
const lastHour = { de: 'Die Stunde vor dem Vorhang', en: 'The hour before the curtain' };
/**
 * Used by tile 144, whose route takes its last part from `membership.id` and so follows a change
 * of that id. The prices on the card are plain text and don't follow anything. They fit the
 * promise of up to 90%: a seat for €150, the top price at house 11, costs €15, which saves 135 of
 * 150.
 */
const moreCulture = { de: 'Öfter hin, weniger zahlen', en: 'Go more often, pay less' };
/**
 * Used by tile 146, the one tile here that leaves the app. It therefore sets `externalRoute` where
 * the others have an `appRoute`.
 */
const magazine = { de: 'Pausengespräch', en: 'Interval talk' };

/** The single cards of the home page, its rows of events, and the pages that open its season. */
export const homeTiles: Record<QueryItemId, Tile> = {
  // A visitor has no name, so the comma comes after it.
  140: {
    title: {
      de: 'Willkommen $firstName, was möchtest du erleben?',
      en: 'Welcome $firstName, what would you like to see?',
    },
    actionType: ActionType.NoAction,
    look: { card: 'SALUTATION' },
  },

  141: {
    regionId: 1,
    title: byTheWater,
    actionType: ActionType.QueryItemAction,
    appRoute: '/landing-page/60',
    images: [illustration('lake', 'night', 'full')],
    look: { card: 'FULL', title: byTheWater, button: { de: 'Zur Spielzeit', en: 'See the season' } },
  },
  60: {
    regionId: 1,
    title: byTheWater,
    subtitle: {
      de: 'Wenn am Muschelkai die Lichter angehen, hört der ganze See zu.',
      en: 'When the lights go on at the quay, the whole lake listens.',
    },
    actionType: ActionType.NoAction,
    appRoute: 'app/home/events/153',
    images: [illustration('lake', 'night', 'landingPage')],
  },

  142: {
    regionId: 2,
    title: amongTheHills,
    actionType: ActionType.QueryItemAction,
    appRoute: '/landing-page/61',
    images: [illustration('hills', 'petrol', 'full')],
    look: { card: 'FULL', title: amongTheHills, button: { de: 'Zu den Konzerten', en: 'See the concerts' } },
  },
  61: {
    regionId: 2,
    title: amongTheHills,
    subtitle: {
      de: 'Abends verstummen die Brunnen, und Hohenquell stimmt die Instrumente.',
      en: 'At dusk the fountains fall silent, and Hohenquell tunes up.',
    },
    actionType: ActionType.NoAction,
    appRoute: 'app/home/events/162',
    images: [illustration('hills', 'petrol', 'landingPage')],
  },

  151: {
    title: { de: 'In den nächsten Tagen', en: 'In the next few days' },
    subtitle: { de: 'Jeder Termin einzeln', en: 'Every single date' },
    ...eventList({ allPerformances: true, durationDays: 14 }),
    mainImage: listHeader('foyer', 'petrol'),
  },
  152: {
    title: { de: 'Oft gewünscht', en: 'On many wish lists' },
    subtitle: { de: 'Was anderen gefällt', en: 'What others like' },
    ...eventList({ sortByDate: false }),
    mainImage: listHeader('rays', 'wine'),
  },
  153: {
    title: { de: 'Oper und Ballett', en: 'Opera and ballet' },
    subtitle: { de: 'Große Stimmen, große Sprünge', en: 'Great voices, great leaps' },
    ...eventList({ tagids: [genreTags.OPERA.id, genreTags.BALLET.id] }),
    mainImage: listHeader('hall', 'night'),
  },
  154: {
    title: { de: 'Mit Kindern', en: 'With children' },
    subtitle: { de: 'Kurz genug für kleine Leute', en: 'Short enough for small people' },
    ...eventList({ tagids: [familyTag.id] }),
    mainImage: listHeader('balloons', 'petrol'),
  },

  143: {
    title: lastHour,
    subtitle: { de: 'Ein Abend am Inspizientenpult', en: 'An evening at the stage manager’s desk' },
    actionType: ActionType.QueryItemAction,
    appRoute: 'info-page',
    images: [illustration('hall', 'wine', 'article')],
    mainImage: { src: illustration('hall', 'wine', 'infoPage'), credits: 'Atelier <i>Uferlicht</i>' },
    look: {
      card: 'ARTICLE',
      title: lastHour,
      subtitle: { de: 'Reportage', en: 'Feature' },
      description: { de: 'Wer gibt das Zeichen?', en: 'Who gives the cue?' },
      button: { de: 'Lesen', en: 'Read' },
      text: hourBeforeCurtain,
    },
  },
  50: {
    title: behindTheCurtain,
    actionType: ActionType.QueryItemAction,
    appRoute: 'video-page',
    videoId: 'lakmora-01',
    images: [illustration('curtain', 'wine', 'half')],
    look: {
      card: 'HALF',
      title: behindTheCurtain,
      description: {
        de: 'Im Video: von der ersten Probe bis zum Applaus.',
        en: 'On video: from the first rehearsal to the applause.',
      },
    },
  },
  144: {
    title: moreCulture,
    actionType: ActionType.SubscriptionAction,
    appRoute: `app/home/subscription-sign-up/${membership.id}`,
    images: [illustration('ribbons', 'wine', 'stacked')],
    look: {
      card: 'STACKED',
      title: moreCulture,
      subtitle: { de: 'Die Lakmora-Mitgliedschaft', en: 'The Lakmora membership' },
      description: {
        de: 'Ein Jahr lang <b>bis zu 90&nbsp;%</b> sparen: Oper, Ballett und Konzerte für 15&nbsp;€, Theater und alles andere für 13&nbsp;€.',
        en: 'Save <b>up to 90%</b> for a year: opera, ballet and concerts for €15, theatre and everything else for €13.',
      },
      button: { de: 'Mitglied werden', en: 'Become a member' },
    },
  },
  145: {
    title: { de: 'Zum ersten Mal hier?', en: 'Here for the first time?' },
    subtitle: { de: 'Was du anziehst und wann du klatschst', en: 'What to wear and when to clap' },
    actionType: ActionType.QueryItemAction,
    appRoute: 'info-page',
    look: { card: 'TEXT', text: firstVisit },
  },
  146: {
    title: magazine,
    actionType: ActionType.ExternalRoute,
    externalRoute: 'https://magazin.lakmora.example/',
    images: [illustration('lanterns', 'petrol', 'half')],
    look: {
      card: 'HALF',
      title: magazine,
      description: {
        de: 'Porträts, Kritiken und Kantinenrezepte in unserem Magazin.',
        en: 'Portraits, reviews and canteen recipes in our magazine.',
      },
    },
  },
};
