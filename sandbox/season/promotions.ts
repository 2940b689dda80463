import type { ApplicabilityFailReason, PromotionId, QuotaId } from '../../src/app/core/records/index.ts';
import { EPromotionInfoPosition, PromotionPosition } from '../../src/app/core/records/promotion.ts';
import type { Localized } from './language.ts';
import type { MembershipOffer } from './memberships.ts';
import { friendsMembership, membership, under27 } from './memberships.ts';
import type { Pricing } from './price-lists.ts';
import { half } from './price-lists.ts';

/** Marks the seats of the front row, so that the app can show where a promotion for them holds. */
export const FRONT_ROW = 1;

export interface PromotionOffer {
  id: PromotionId;
  /** Marks its dates in lists and calendars. Without one it only shows while booking. */
  tag?: Localized;
  label: Localized;
  description: Localized;
  position: PromotionPosition;
  highlightColor?: string;
  /** A page of the app that tells more. */
  link?: { label: Localized; appRoute: string };
  /** Missing where the promotion leads to seats from a quota, which has prices of its own. */
  prices?: Pricing;
  quotas?: QuotaOffer[];
  /** The promotion only holds on seats with one of these marks, such as `FRONT_ROW`. */
  allocationIds?: number[];
  /** Seats that are chosen while the plan shows where the promotion holds get it by themselves. */
  preselectable?: boolean;
  /** What its buyers should know, beside the ticket or above all of them. */
  reminder?: { position: EPromotionInfoPosition; text: Localized };
  /** Each ticket has to say whom it is for. Where this names memberships, that person needs one of them. */
  holders?: MembershipOffer[];
  /** Why it doesn't hold for an order of so many tickets, some of which have it. */
  refusal?: (tickets: number, withPromotion: number) => ApplicabilityFailReason | false;
}

/** Seats that a house keeps for the members of one membership. */
export interface QuotaOffer {
  id: QuotaId;
  label: Localized;
  description: Localized;
  priority: number;
  membership: MembershipOffer;
  /** Nobody pays a fee here. */
  prices: Pricing;
}

const membersQuota: QuotaOffer = {
  id: 72,
  label: { de: 'Mitgliederplätze', en: 'Members’ seats' },
  description: {
    de: 'Für alle mit Lakmora-Mitgliedschaft: die besten Plätze zum kleinsten Preis.',
    en: 'For everyone with a Lakmora membership: the best seats at the smallest price.',
  },
  priority: 3,
  membership,
  prices: (_regular, genre) => [genre === 'THEATRE' ? 13 : 15],
};

export const friendsQuota: QuotaOffer = {
  id: 71,
  label: { de: 'Freundeskreis', en: 'Friends of the house' },
  description: {
    de: 'Plätze, die für Mitglieder des Freundeskreises reserviert sind.',
    en: 'Seats that are reserved for friends of the house.',
  },
  priority: 2,
  membership: friendsMembership,
  prices: (regular) => regular.slice(0, 2),
};

const under27Quota: QuotaOffer = {
  id: 73,
  label: { de: 'U27-Plätze', en: 'U27 seats' },
  description: {
    de: 'Für Mitglieder von Lakmora U27, zum halben Preis.',
    en: 'For members of Lakmora U27, at half price.',
  },
  priority: 1,
  membership: under27,
  prices: half,
};

export const quotas = [membersQuota, friendsQuota, under27Quota];

const onlyForTwo: PromotionOffer['refusal'] = (tickets) =>
  (tickets < 2 && 'TOO_FEW_TICKETS') || (tickets > 2 && 'TOO_MANY_TICKETS');

/** The promotions on offer. They mark dates, and people can search for them. */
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
    prices: half,
    preselectable: true,
    reminder: {
      position: EPromotionInfoPosition.Ticket,
      text: { de: 'Bring bitte deinen Ausweis mit.', en: 'Please bring your ID along.' },
    },
  },
  family: {
    id: 62,
    tag: { de: 'Familie', en: 'Family' },
    label: { de: 'Familienpreis: Kinder zahlen die Hälfte', en: 'Family price: children pay half' },
    description: {
      de: 'Für bis zu drei Kinder in Begleitung einer erwachsenen Person.',
      en: 'For up to three children with one adult.',
    },
    position: PromotionPosition.LIST,
    highlightColor: '#1e7b45',
    link: { label: { de: 'Mehr für Familien', en: 'More for families' }, appRoute: 'app/home/events/154' },
    prices: half,
    refusal: (tickets, children) =>
      (children === tickets && 'TOO_FEW_BASE_PROMO_TICKETS') || (children > 3 && 'TOO_MANY_PROMO_TICKETS'),
  },
  lastRow: {
    id: 63,
    tag: { de: 'Zu zweit', en: 'Two for one' },
    label: { de: 'Zu zweit: zwei Tickets, ein Preis', en: 'Two for one: two tickets, one price' },
    description: { de: 'Solange es Plätze gibt.', en: 'As long as there are seats.' },
    position: PromotionPosition.PERFORMANCE,
    prices: half,
    reminder: {
      position: EPromotionInfoPosition.ShoppingCart,
      text: { de: 'Kommt bitte gemeinsam zum Einlass.', en: 'Please come to the entrance together.' },
    },
    refusal: onlyForTwo,
  },
} satisfies Record<string, PromotionOffer>;

/** The seats closest to the stage, for half the price. */
export const frontRow: PromotionOffer = {
  id: 70,
  label: { de: 'Erste Reihe zum halben Preis', en: 'Front row at half price' },
  description: {
    de: 'Für alle, die das Ensemble atmen hören wollen.',
    en: 'For everyone who wants to hear the company breathe.',
  },
  position: PromotionPosition.PERFORMANCE,
  prices: (regular) => [regular[0] / 2],
  allocationIds: [FRONT_ROW],
};

/** Runs out while people choose their seats. */
export const earlyBird: PromotionOffer = {
  id: 68,
  label: { de: 'Frühbucherpreis', en: 'Early-bird price' },
  description: { de: 'Für die ersten fünfzig Tickets.', en: 'For the first fifty tickets.' },
  position: PromotionPosition.PERFORMANCE,
  prices: (regular) => regular.map((price) => price * 0.7),
  refusal: () => 'TOO_MANY_PERFORMANCE_EXECUTIONS',
};

/** Hidden: the box office suggests it by itself. */
export const groupPrice: PromotionOffer = {
  id: 69,
  label: { de: 'Ab drei Tickets: ein Drittel weniger', en: 'From three tickets on: a third off' },
  description: { de: 'Für alle, die nicht allein kommen.', en: 'For everyone who comes in company.' },
  position: PromotionPosition.HIDDEN,
  prices: (regular) => regular.map((price) => Math.ceil((price * 2) / 3)),
  refusal: (tickets) => tickets < 3 && 'TOO_FEW_TICKETS',
};

/** For people who tell us their names. */
export const byName: PromotionOffer = {
  id: 80,
  label: { de: 'Ticket mit Namen: ein Viertel weniger', en: 'Named ticket: a quarter off' },
  description: {
    de: 'Sag uns, für wen das Ticket ist, und es kostet ein Viertel weniger.',
    en: 'Tell us who the ticket is for, and it costs a quarter less.',
  },
  position: PromotionPosition.PERFORMANCE,
  prices: (regular) => regular.map((price) => price * 0.75),
  holders: [],
};

export const amongMembers: PromotionOffer = {
  id: 81,
  label: { de: 'Unter Mitgliedern: halber Preis', en: 'Among members: half price' },
  description: {
    de: 'Für dich und alle, die wie du Mitglied sind.',
    en: 'For you and everybody who is a member like you.',
  },
  position: PromotionPosition.PERFORMANCE,
  prices: half,
  holders: [membership],
};

/** Hidden: the box office suggests it by itself. */
export const eveningForTwo: PromotionOffer = {
  id: 82,
  label: { de: 'Abend zu zweit', en: 'An evening for two' },
  description: { de: 'Zwei Tickets, ein gutes Drittel weniger.', en: 'Two tickets, a good third off.' },
  position: PromotionPosition.HIDDEN,
  prices: (regular) => regular.map((price) => Math.floor(price * 0.65)),
  refusal: onlyForTwo,
};

/** The ways to the seats that are kept for members. */
export const seatsFor = {
  members: {
    id: 64,
    label: { de: 'Mitgliederpreis', en: 'Members’ price' },
    description: membersQuota.description,
    position: PromotionPosition.PERFORMANCE,
    quotas: [membersQuota],
  },
  friends: {
    id: 65,
    label: { de: 'Premierenplätze für den Freundeskreis', en: 'First-night seats for friends of the house' },
    description: friendsQuota.description,
    position: PromotionPosition.PERFORMANCE,
    quotas: [friendsQuota],
  },
  under27: {
    id: 66,
    label: { de: 'Plätze für U27', en: 'Seats for U27' },
    description: under27Quota.description,
    position: PromotionPosition.PERFORMANCE,
    quotas: [under27Quota],
  },
  friendsOrUnder27: {
    id: 67,
    label: { de: 'Plätze für Freundeskreis und U27', en: 'Seats for friends of the house and U27' },
    description: {
      de: 'Wähle, über welche Mitgliedschaft du buchst.',
      en: 'Choose the membership with which you book.',
    },
    position: PromotionPosition.PERFORMANCE,
    quotas: [friendsQuota, under27Quota],
  },
} satisfies Record<string, PromotionOffer>;
