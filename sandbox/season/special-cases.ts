import { LinkType, PerformanceComponents, SeatState } from '../../src/app/core/records/enums.ts';
import type { EventId, HostId, SubscriptionId } from '../../src/app/core/records/index.ts';
import type { Lottery } from './lotteries.ts';
import { rareTerms, termsByArea } from './lotteries.ts';
import { supportingMembership, friendsMembership, membership, nightOwls, under27 } from './memberships.ts';
import { diceEnsemble, migrantDancers, touringCompany, waterTheatre } from './partners.ts';
import type { Production, ShowDate } from './production.ts';
import {
  amongMembers,
  byName,
  earlyBird,
  eveningForTwo,
  friendsQuota,
  frontRow,
  groupPrice,
  promotions,
  seatsFor,
} from './promotions.ts';
import { signLanguageTag, talkTag } from './tags.ts';
import type { Genre, Work } from './works/index.ts';

/**
 * One of each thing that a card, a row or a booking button can have to say, in the coming two weeks. What isn't said
 * here is as usual.
 */
export interface SpecialCase extends Pick<
  Production,
  'partner' | 'outsideShop' | 'hidden' | 'playlist' | 'videos'
> {
  genre: Genre;
  /** The title of a work that all houses play, or one for this house alone. */
  work: string | Work;
  venueId: HostId;
  onlyWith?: EventId[];
  dates: SpecialDate[];
}

export interface SpecialDate extends Partial<
  Pick<
    ShowDate,
    | 'seats'
    | 'regularSeats'
    | 'soldOutQuotas'
    | 'membersOnly'
    | 'promotions'
    | 'awaitedPromotions'
    | 'requiredPromotions'
    | 'suggestions'
    | 'needsConfiguration'
    | 'asksForContact'
    | 'seatGapConfiguration'
    | 'packageOnly'
    | 'isFree'
    | 'premiere'
    | 'note'
    | 'tags'
  >
> {
  /** Counts the days on which the house plays; 0 is the first from tomorrow on, -1 the last one gone by. */
  evening: number;
  /** The hour, where it isn't the usual one. */
  at?: number;
  /** Takes over a part on this date. */
  guest?: { name: string; role: string };
  /** In how many days tickets go on sale, at ten in the morning. */
  onSaleIn?: number;
  /** In how many days people with one of these memberships can book. */
  membersIn?: Record<SubscriptionId, number>;
  /** In how many days the lottery opens and is drawn. By default the draw is on the day before the performance. */
  lotteryIn?: { opens: number; draw?: number } & Partial<Pick<Lottery, 'terms' | 'outcome'>>;
}

const { FULL, LOW } = SeatState;

/** By event id. A performance's id adds its place, from 01 on. */
export const specialCases: Record<EventId, SpecialCase> = {
  // Enough seats, few, none, and an evening with a guest. Has videos of the house.
  901: {
    genre: 'OPERA',
    work: 'Tosca',
    venueId: 11,
    videos: [
      { videoType: 'BRIGHTCOVE', videoId: 'lakmora-curtain' },
      { videoType: 'BRIGHTCOVE', videoId: 'lakmora-lake' },
    ],
    dates: [
      { evening: 0 },
      { evening: 3, seats: LOW },
      { evening: 6, seats: FULL },
      { evening: 9, guest: { name: 'Cosima Federmohn', role: 'Floria Tosca' } },
    ],
  },
  // Everything is sold out.
  902: {
    genre: 'CONCERT',
    work: 'Die Schöpfung',
    venueId: 12,
    dates: [
      { evening: 2, seats: FULL },
      { evening: 4, seats: FULL },
    ],
  },
  // The presale is yet to begin.
  903: {
    genre: 'OPERA',
    work: 'Der Freischütz',
    venueId: 11,
    dates: [
      { evening: 8, onSaleIn: 2, note: { de: 'Zusatztermin', en: 'Extra date' } },
      { evening: 11, onSaleIn: 5 },
    ],
  },
  // Members book earlier: for the first date some of them already can, for the second they soon will.
  904: {
    genre: 'BALLET',
    work: 'Giselle',
    venueId: 11,
    dates: [
      { evening: 5, membersIn: { [membership.id]: -3, [supportingMembership.id]: -5 }, onSaleIn: 3 },
      { evening: 7, membersIn: { [membership.id]: 2, [supportingMembership.id]: 1 }, onSaleIn: 4 },
    ],
  },
  // Nobody but members can book: of one membership, of one of two, the second of which is bought, of the one that the
  // demo member holds, and of one for those who have joined an association on its own page.
  905: {
    genre: 'THEATRE',
    work: 'Leonce und Lena',
    venueId: 13,
    dates: [
      { evening: 0, membersOnly: [under27.id] },
      { evening: 4, membersOnly: [under27.id, supportingMembership.id] },
      { evening: 8, membersOnly: [membership.id] },
      { evening: 8, at: 22, membersOnly: [nightOwls.id] },
    ],
  },
  // A lottery whose winners have been drawn, one that the demo member has left, one with an entry, one that can be
  // entered, one that is yet to open, and an evening without.
  906: {
    genre: 'THEATRE',
    work: 'Cyrano de Bergerac',
    venueId: 13,
    dates: [
      { evening: 1, seats: FULL, lotteryIn: { opens: -9, draw: -1 } },
      { evening: 2, seats: FULL, lotteryIn: { opens: -9, draw: -1 } },
      { evening: 5, seats: FULL, lotteryIn: { opens: -5 } },
      { evening: 7, seats: FULL, lotteryIn: { opens: -2 } },
      { evening: 10, seats: FULL, lotteryIn: { opens: 3 } },
      { evening: 11 },
    ],
  },
  // Sold by others, who may name the button.
  907: {
    genre: 'BALLET',
    work: 'Coppélia',
    venueId: 14,
    outsideShop: {
      link: 'https://karten.tanzhaus-siebenruder.example/coppelia',
      label: { de: 'Zum Tanzhaus', en: 'To the dance house' },
    },
    dates: [{ evening: 2 }, { evening: 3 }],
  },
  908: {
    genre: 'BALLET',
    work: 'La Sylphide',
    venueId: 14,
    outsideShop: { link: 'https://karten.tanzhaus-siebenruder.example/la-sylphide' },
    dates: [{ evening: 6 }],
  },
  // Only in a package.
  909: {
    genre: 'BALLET',
    work: 'Scheherazade',
    venueId: 14,
    onlyWith: [901, 904],
    dates: [{ evening: 8 }, { evening: 9 }],
  },
  // Promotions: one that colours the calendar, one that doesn't, all at once, one to wait for. The last date is only
  // sold in packages.
  910: {
    genre: 'CONCERT',
    work: 'Forellenquintett',
    venueId: 15,
    dates: [
      { evening: 4, promotions: [promotions.family] },
      { evening: 5, promotions: [promotions.under27] },
      { evening: 7, promotions: Object.values(promotions) },
      { evening: 8, awaitedPromotions: [promotions.under27] },
      { evening: 10, packageOnly: true },
    ],
  },
  // Three times on one day.
  911: {
    genre: 'CONCERT',
    work: 'Der Karneval der Tiere',
    venueId: 15,
    dates: [
      { evening: 2, at: 11 },
      { evening: 2, at: 14, seats: LOW },
      {
        evening: 2,
        at: 17,
        note: { de: 'Mit Gebärdensprache', en: 'With sign language' },
        tags: [signLanguageTag],
      },
    ],
  },
  // A title that needs room, in a house where people sit where they like. The last evening is free.
  912: {
    genre: 'THEATRE',
    venueId: 17,
    work: {
      title: {
        de: 'Die Naturschutzgebietsverwalterin oder Wie man in Marenau einen Silberreiher verliert und dabei die Liebe findet',
        en: 'The Warden of the Reeds, or How to Lose a Heron in Marenau and Find Love Instead',
      },
      author: 'Yuna Quittenhain',
      minutes: 80,
      about: {
        de: 'Ein Formular fehlt, ein Vogel auch. Eine Amtsposse in elf Durchschlägen.',
        en: 'A form is missing, and so is a bird. An official farce in eleven carbon copies.',
      },
    },
    dates: [
      { evening: 1 },
      { evening: 2 },
      { evening: 5 },
      { evening: 6, seats: LOW },
      { evening: 7, isFree: true, note: { de: 'Eintritt frei', en: 'Free admission' } },
    ],
  },
  // Playlists and videos: one on YouTube, one there and one of the house.
  913: {
    genre: 'CONCERT',
    work: 'Die Planeten',
    venueId: 12,
    videos: [{ videoType: 'YOUTUBE', videoId: 'lakmora-02' }],
    playlist: {
      playlistType: LinkType.URL,
      playlistUrl: 'https://musik.lakmora.example/die-planeten',
      playlistDescription: { de: 'Zum Einhören', en: 'Listen before you go' },
    },
    dates: [{ evening: 1 }],
  },
  914: {
    genre: 'CONCERT',
    work: 'Titan',
    venueId: 12,
    videos: [
      { videoType: 'YOUTUBE', videoId: 'lakmora-03' },
      { videoType: 'BRIGHTCOVE', videoId: 'lakmora-hall' },
    ],
    playlist: {
      playlistType: LinkType.IDAGIO,
      playlistExternalId: 'lakmora-titan',
      playlistTitle: 'Titan',
      playlistDescription: { de: 'Fünf Aufnahmen im Vergleich', en: 'Five recordings compared' },
    },
    dates: [
      { evening: 6 },
      { evening: 7, note: { de: 'Mit Einführung', en: 'With a talk' }, tags: [talkTag] },
    ],
  },
  // Its page doesn't list the dates.
  915: {
    genre: 'CONCERT',
    work: 'La Mer',
    venueId: 12,
    hidden: [PerformanceComponents.DATES_CONTAINER],
    dates: [{ evening: 9 }, { evening: 10 }],
  },
  // In another time zone: on the following day in Marenau.
  916: {
    genre: 'CONCERT',
    work: 'Aus der Neuen Welt',
    venueId: 18,
    dates: [{ evening: 4 }, { evening: 5 }],
  },
  // Over. The tickets for the second evening were won.
  917: {
    genre: 'THEATRE',
    work: 'Was ihr wollt',
    venueId: 13,
    dates: [{ evening: -9 }, { evening: -4, lotteryIn: { opens: -20 } }],
  },

  // Seats that the demo member can't book: for another membership, for one that requires hers and another, and for
  // either of two, of which the second evening has sold all but a few.
  918: {
    genre: 'THEATRE',
    work: {
      title: 'Minna von Barnhelm',
      author: 'Gotthold Ephraim Lessing',
      minutes: 140,
      roles: ['Minna', 'Tellheim', 'Franziska', 'Just'],
      about: {
        de: 'Er ist zu stolz, um sie zu heiraten, und sie zu klug, um ihm das durchgehen zu lassen.',
        en: 'He is too proud to marry her, and she is too clever to let him get away with it.',
      },
    },
    venueId: 13,
    dates: [{ evening: 3, promotions: [seatsFor.under27] }],
  },
  919: {
    genre: 'OPERA',
    work: {
      title: { de: 'Die lustigen Weiber von Windsor', en: 'The Merry Wives of Windsor' },
      author: 'Otto Nicolai',
      minutes: 165,
      roles: ['Frau Fluth', 'Frau Reich', 'Falstaff', 'Anna'],
      about: {
        de: 'Zwei Frauen bekommen denselben Liebesbrief, und der Absender bekommt einen langen Abend.',
        en: 'Two women receive the same love letter, and its sender is in for a long evening.',
      },
    },
    venueId: 11,
    dates: [{ evening: 4, premiere: true }],
  },
  920: {
    genre: 'BALLET',
    work: {
      title: 'Don Quixote',
      author: 'Ludwig Minkus',
      minutes: 130,
      roles: ['Kitri', 'Basilio', 'Don Quixote'],
      about: {
        de: 'Windmühlen, Fächer und ein Sprung über den halben Marktplatz: Der Ritter sieht zu, wie andere sich verlieben.',
        en: 'Windmills, fans and a leap across half the market square: the knight looks on while others fall in love.',
      },
    },
    venueId: 14,
    dates: [
      { evening: 4, promotions: [seatsFor.friendsOrUnder27] },
      {
        evening: 5,
        promotions: [seatsFor.friendsOrUnder27],
        seats: LOW,
        regularSeats: FULL,
        soldOutQuotas: [friendsQuota.id],
      },
    ],
  },

  // Hohenquell has some of it as well.
  921: {
    genre: 'OPERA',
    work: 'Falstaff',
    venueId: 21,
    dates: [
      { evening: 0, seats: LOW },
      { evening: 2, seats: FULL },
      { evening: 5, membersIn: { [membership.id]: -1 }, onSaleIn: 2 },
      { evening: 8, onSaleIn: 4 },
    ],
  },
  922: { genre: 'CONCERT', work: 'Symphonie fantastique', venueId: 22, dates: [{ evening: 3, seats: FULL }] },
  923: {
    genre: 'THEATRE',
    work: 'Antigone',
    venueId: 23,
    dates: [
      { evening: 1, membersOnly: [friendsMembership.id] },
      { evening: 6, seats: FULL, lotteryIn: { opens: -2, terms: rareTerms } },
      { evening: 9 },
    ],
  },
  924: {
    genre: 'BALLET',
    work: 'Daphnis et Chloé',
    venueId: 25,
    outsideShop: { link: 'https://karten.ballettwerk-spindel.example/daphnis' },
    dates: [{ evening: 4 }],
  },

  // Sold by a partner whose systems are down.
  925: {
    genre: 'THEATRE',
    work: {
      title: { de: 'Der Diener zweier Herren', en: 'The Servant of Two Masters' },
      author: 'Carlo Goldoni',
      minutes: 95,
      roles: ['Truffaldino', 'Beatrice', 'Florindo'],
      about: {
        de: 'Doppelter Lohn, doppelte Arbeit und zwei Koffer, die niemand verwechseln dürfte.',
        en: 'Twice the wages, twice the work, and two trunks that nobody should mix up.',
      },
    },
    venueId: 17,
    partner: touringCompany,
    dates: [{ evening: 3 }, { evening: 4 }],
  },

  // So many seats that the plan sends them by sector.
  926: {
    genre: 'CONCERT',
    work: {
      title: { de: 'Sinfonie der Tausend', en: 'Symphony of a Thousand' },
      author: 'Gustav Mahler',
      minutes: 85,
      setting: 'ORCHESTRA',
      about: {
        de: 'Acht Solostimmen, drei Chöre, eine Orgel und ein Orchester, das kein Konzertsaal fasst.',
        en: 'Eight soloists, three choirs, an organ and an orchestra that no concert hall can hold.',
      },
    },
    venueId: 20,
    dates: [{ evening: 3 }, { evening: 4, seats: LOW }],
  },
  // Seats for wheelchairs and for company beside them, with a removable armrest and with a restricted view. The front
  // row has a price of its own.
  927: {
    genre: 'THEATRE',
    work: {
      title: { de: 'Kabale und Liebe', en: 'Intrigue and Love' },
      author: 'Friedrich Schiller',
      minutes: 150,
      roles: ['Luise', 'Ferdinand', 'Wurm', 'Lady Milford'],
      about: {
        de: 'Zwei, die einander lieben, zwei Väter, die es besser wissen, und ein Glas Limonade.',
        en: 'Two who love each other, two fathers who know better, and a glass of lemonade.',
      },
    },
    venueId: 13,
    dates: [
      { evening: 6, promotions: [frontRow] },
      { evening: 9, seats: LOW },
    ],
  },

  // The box office has a say. Every ticket needs a promotion; tickets are looked over before they are paid; three cost
  // less than the buyer expects; one promotion has just run out, and one only holds for two.
  931: {
    genre: 'CONCERT',
    work: 'Pathétique',
    venueId: 12,
    dates: [
      {
        evening: 0,
        promotions: [promotions.under27, promotions.lastRow],
        requiredPromotions: [promotions.under27, promotions.lastRow],
      },
      { evening: 3, needsConfiguration: true },
      { evening: 5, suggestions: [groupPrice] },
      { evening: 8, promotions: [earlyBird, promotions.lastRow] },
    ],
  },
  // Parties sit apart: of as many as they are, and always six at a time.
  932: {
    genre: 'CONCERT',
    work: 'Nonett',
    venueId: 15,
    dates: [
      {
        evening: 1,
        seatGapConfiguration: { userDecidesTicketAmount: true, seatSelectionValidation: 'EAST_WEST' },
      },
      {
        evening: 3,
        seatGapConfiguration: { userDecidesTicketAmount: false, seatSelectionValidation: 'EAST' },
      },
    ],
  },
  // Rules to agree to, and an organiser who must know the buyer's address; for the second date there is a form as well.
  933: {
    genre: 'THEATRE',
    work: {
      title: { de: 'Der Sturm', en: 'The Tempest' },
      author: 'William Shakespeare',
      minutes: 125,
      roles: ['Prospero', 'Miranda', 'Ariel', 'Caliban'],
      about: {
        de: 'Ein Zauberer, eine Insel und so viel Wasser, wie das alte Dock fasst.',
        en: 'A magician, an island, and as much water as the old dock will hold.',
      },
    },
    venueId: 14,
    partner: waterTheatre,
    dates: [{ evening: 1 }, { evening: 7, asksForContact: 'buyer' }],
  },
  // Tickets for other people: of everybody the house wants to know who comes, and two pay less than they expect; then
  // for members alone.
  934: {
    genre: 'THEATRE',
    work: 'Der Geizige',
    venueId: 14,
    dates: [
      {
        evening: 0,
        promotions: [byName],
        suggestions: [eveningForTwo],
        needsConfiguration: true,
        asksForContact: 'everybody',
      },
      {
        evening: 10,
        membersOnly: [membership.id],
        promotions: [amongMembers],
        needsConfiguration: true,
      },
    ],
  },
  // Lotteries that are drawn a minute after somebody enters: only the second is always lost.
  935: {
    genre: 'CONCERT',
    work: {
      title: { de: 'Musikalisches Würfelspiel', en: 'Musical Dice Game' },
      author: 'Wolfgang Amadeus Mozart',
      minutes: 60,
      setting: 'CHAMBER',
      about: {
        de: 'Das Publikum würfelt, die Musikerinnen spielen: Kein Abend klang bisher wie der andere.',
        en: 'The audience throws the dice and the musicians play: so far, no two evenings have sounded alike.',
      },
    },
    venueId: 15,
    partner: diceEnsemble,
    dates: [
      { evening: 6, seats: FULL, lotteryIn: { opens: -3, outcome: 'won' } },
      { evening: 9, seats: FULL, lotteryIn: { opens: -3, outcome: 'lost' } },
      { evening: 11, seats: FULL, lotteryIn: { opens: -3, outcome: 'won', terms: termsByArea } },
    ],
  },
  // The demo member’s other entries: in the draw, paid, lost, won but not paid in time, and gone wrong.
  936: {
    genre: 'CONCERT',
    work: {
      title: 'Carmina Burana',
      author: 'Carl Orff',
      minutes: 65,
      setting: 'SACRED',
      about: {
        de: 'Das Rad der Fortuna dreht sich, und 120 Stimmen singen dagegen an.',
        en: 'Fortune’s wheel keeps turning, and 120 voices sing against it.',
      },
    },
    venueId: 24,
    dates: [3, 7, 8, 10, 11].map((evening) => ({
      evening,
      seats: FULL,
      lotteryIn: { opens: -9, draw: -1 },
    })),
  },
  // Sold by a partner whose systems are slow. Each date leaves time for a concert before or after it.
  937: {
    genre: 'BALLET',
    work: {
      title: 'Paquita',
      author: 'Édouard Deldevez',
      minutes: 100,
      roles: ['Paquita', 'Lucien', 'Inigo'],
      about: {
        de: 'Eine Straßentänzerin, ein Offizier und ein Medaillon, das alles erklärt. Dazwischen: sehr schnelle Füße.',
        en: 'A street dancer, an officer and a locket that explains everything. In between: very quick feet.',
      },
    },
    venueId: 11,
    partner: migrantDancers,
    dates: [
      { evening: 2, at: 20 },
      { evening: 10, at: 14 },
    ],
  },
};
