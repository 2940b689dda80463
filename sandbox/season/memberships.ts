/*
 * Keeps the memberships in both languages and turns them into the app's records for one of them.
 * An offer refers to those it requires as objects, not by id, so they must be declared above it.
 * toSubscription translates an offer along with all that it requires, and both the full list and
 * the short options are made from its results, afresh at each call. withFollowing starts from what
 * a person holds instead, and adds the offers whose requirements are all met.
 */
import { SubscriptionMembershipState, SubscriptionSignUpType } from '../../src/app/core/records/enums.ts';
import type {
  Subscription,
  SubscriptionId,
  SubscriptionMembership,
  SubscriptionOption,
} from '../../src/app/core/records/index.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import type { Proof } from './proofs.ts';
import {
  identityCard,
  invitation,
  studentStatus,
  toIdDocumentType,
  trainingCertificate,
  youthCard,
} from './proofs.ts';

/**
 * The omitted fields are typed anew below, except requiredSubscriptions, which toSubscription
 * works out from `requires`. Without Omit, a label would have to fit the app's own type as well as
 * Localized.
 */
export type MembershipOffer = Omit<
  Subscription,
  'label' | 'infoText' | 'ctaLabel' | 'requiredSubscriptions'
> & {
  label: Localized;
  /**
   * HTML paragraphs, whereas the label is plain text.
   */
  infoText: Localized;
  ctaLabel?: Localized;
  /** Whoever holds all of these holds this one as well; nobody signs up for it. */
  requires?: MembershipOffer[];
  /** People choose one of them. */
  proofs?: Proof[];
};

/**
 * Spread first in each offer, so that the offer can overrule it further down, as
 * supportingMembership does with signUpType. `as const` keeps 'ACTIVE' from widening to any
 * string.
 */
const common = {
  signUpType: SubscriptionSignUpType.SignUp,
  subscriptionState: 'ACTIVE',
  activationPossible: true,
  showInProfile: true,
} as const;

/**
 * Three other offers require this one. withFollowing looks it up among a person's memberships by
 * its id, so the id has to match the key there.
 */
export const membership: MembershipOffer = {
  ...common,
  id: 10,
  priority: 30,
  label: { de: 'Lakmora-Mitgliedschaft', en: 'Lakmora membership' },
  infoText: {
    de: '<p>Ein Jahr lang Oper, Ballett und Konzerte für 15 €, Theater und alles andere für 13 €: bis zu 90 % unter dem regulären Preis.</p>',
    en: '<p>For one year, opera, ballet and concerts for €15, theatre and everything else for €13: up to 90% off the regular price.</p>',
  },
  visualizeSubscription: true,
  signUpOthers: true,
  proofs: [invitation],
};

export const under27: MembershipOffer = {
  ...common,
  id: 11,
  priority: 20,
  label: 'Lakmora U27',
  ctaLabel: { de: 'U27 werden', en: 'Join U27' },
  infoText: {
    de: '<p>Für alle unter 27: halber Preis an der Abendkasse und jeden Monat eine Probe hinter den Kulissen.</p>',
    en: '<p>For everyone under 27: half price on the night and one rehearsal behind the scenes each month.</p>',
  },
  signUpOthers: true,
  faq: 'u27.json',
  proofs: [identityCard, youthCard, trainingCertificate, studentStatus],
};

/**
 * The event id must be that of its sale in membership-sales.ts. The price stands there too, and
 * the text repeats it, so both have to change together.
 */
export const supportingMembership: MembershipOffer = {
  ...common,
  id: 13,
  priority: 15,
  signUpType: SubscriptionSignUpType.PurchaseableThroughEvent,
  purchaseableThroughEventId: 940,
  // Members see what it is a part of.
  showInProfile: false,
  label: { de: 'Fördermitgliedschaft', en: 'Supporting membership' },
  infoText: {
    de: '<p>Aus 36 € im Jahr werden Kostüme, Noten und neue Stücke. Als Dank buchst du manche Abende früher.</p><p>Zusammen mit der Lakmora-Mitgliedschaft gehörst du ein Jahr lang zum <b>Freundeskreis der Häuser</b>.</p>',
    en: '<p>€36 a year turn into costumes, scores and new plays. In return you book some evenings earlier.</p><p>Together with the Lakmora membership, it makes you a <b>friend of the houses</b> for a year.</p>',
  },
};

/**
 * That it is only for holders of under27 is a rule of its sale in membership-sales.ts. It isn't in
 * `requires`, because withFollowing would then hand the pass to each of them without a purchase.
 */
export const rehearsalPass: MembershipOffer = {
  ...common,
  id: 14,
  priority: 5,
  signUpType: SubscriptionSignUpType.PurchaseableThroughEvent,
  purchaseableThroughEventId: 941,
  label: { de: 'Generalprobenpass', en: 'Dress rehearsal pass' },
  infoText: {
    de: '<p>Für 29 € sitzt du ein Jahr lang in jeder Generalprobe, vor allen anderen.</p><p>Den Pass gibt es für alle mit Lakmora U27.</p>',
    en: '<p>€29 let you sit in on every dress rehearsal for a year, before anybody else.</p><p>The pass is for everyone with Lakmora U27.</p>',
  },
};

export const friendsMembership: MembershipOffer = {
  ...common,
  id: 12,
  priority: 10,
  label: { de: 'Freundeskreis der Häuser', en: 'Friends of the houses' },
  infoText: {
    de: '<p>Früher buchen, Premierenplätze und zweimal im Jahr ein Abend mit dem Ensemble.</p>',
    en: '<p>Book earlier, sit among the first-night audience, and meet the company twice a year.</p>',
  },
  requires: [membership, supportingMembership],
};

export const chairSponsorship: MembershipOffer = {
  ...common,
  id: 15,
  priority: 10,
  contributionOptionId: 85,
  showInProfile: false,
  label: { de: 'Stuhlpatenschaft', en: 'Chair sponsorship' },
  infoText: {
    de: '<p>Ein Jahr lang trägt ein Stuhl im Orchestergraben deinen Namen.</p>',
    en: '<p>For one year, a chair in the orchestra pit bears your name.</p>',
  },
};

/**
 * Not exported: other modules get it through the list of offers below.
 */
const sponsorsCircle: MembershipOffer = {
  ...common,
  id: 16,
  priority: 5,
  label: { de: 'Kreis der Patinnen und Paten', en: 'Sponsors’ circle' },
  infoText: {
    de: '<p>Einmal im Jahr spielt das Orchester nur für dich und die anderen, die einem Stuhl ihren Namen geben.</p>',
    en: '<p>Once a year the orchestra plays for nobody but you and the others who name its chairs.</p>',
  },
  requires: [membership, chairSponsorship],
};

/** An association with a list of members of its own, which people join on its own page. */
export const theatreSociety: MembershipOffer = {
  ...common,
  id: 17,
  priority: 10,
  activationPossible: false,
  externalSignUpLink: '/www/theatre-society',
  showInProfile: false,
  label: { de: 'Theaterverein Marenau', en: 'Marenau Theatre Society' },
  ctaLabel: { de: 'Zum Theaterverein', en: 'To the society’s page' },
  infoText: {
    de: '<p>Seit 1911 sitzen wir in der dritten Reihe und streiten danach im Foyer. Neue Stimmen sind willkommen.</p>',
    en: '<p>We have sat in the third row since 1911, and argued in the foyer afterwards. New voices are welcome.</p>',
  },
};

/**
 * The text spells out both conditions, so it has to change along with `requires`.
 */
export const nightOwls: MembershipOffer = {
  ...common,
  id: 18,
  priority: 5,
  label: { de: 'Nachtschwärmer', en: 'Night owls' },
  infoText: {
    de: '<p>Wenn das Haus leer ist, spielt das Ensemble noch einmal: für alle mit Lakmora-Mitgliedschaft, die auch im Theaterverein Marenau sind.</p>',
    en: '<p>Once the house has emptied, the company plays again: for everyone with a Lakmora membership who is in the Marenau Theatre Society too.</p>',
  },
  requires: [membership, theatreSociety],
};

/**
 * An offer that isn't listed here is neither shown, nor found by membershipOptions, nor added by
 * withFollowing. The order counts too: membershipOptions returns its results in this order,
 * whatever the order of the ids it is given.
 */
const offers = [
  membership,
  under27,
  supportingMembership,
  friendsMembership,
  rehearsalPass,
  chairSponsorship,
  sponsorsCircle,
  theatreSociety,
  nightOwls,
];

/** What people can become a member of. */
export const membershipsOnOffer = (language: Language): Subscription[] =>
  offers.map((offer) => toSubscription(offer, language));

/**
 * Adds the memberships that follow from others. Each has the state of a required one that isn't active or, if all are,
 * of the one that ends first.
 */
export function withFollowing(
  memberships: Record<SubscriptionId, SubscriptionMembership> = {},
): Record<SubscriptionId, SubscriptionMembership> {
  // Looks only at the memberships passed in. An offer that required another derived one would not
  // find it in the same call; none does so now.
  const following = offers.flatMap(({ id, requires = [] }) => {
    // A membership that isn't held becomes an empty list, which flatMap drops, so a shorter result
    // means that one is missing.
    const held = requires.flatMap((offer) => memberships[offer.id] ?? []);
    // The first test is for offers that require nothing: 0 of 0 would pass as complete and give
    // them an entry without a record. The sort works in place, but on the new array from flatMap,
    // not on the caller's data.
    return requires.length && held.length === requires.length ? [[id, held.sort(byEnd)[0]] as const] : [];
  });
  // Derived entries come last and so replace one already held under the same id. Each is the very
  // record of the required membership, not a copy.
  return { ...memberships, ...Object.fromEntries(following) };
}

/**
 * Earliest end first. The sort is stable, so on a tie the one named first in `requires` stays in
 * front.
 */
const byEnd = (a: SubscriptionMembership, b: SubscriptionMembership) => endOf(a) - endOf(b);
/**
 * What isn't active counts as 0 and comes before the active ones. If one membership ends in June
 * and the other in March, the March record is taken; if the June one isn't active, its record is
 * taken instead. A missing end becomes a far-off date rather than Infinity, since the difference
 * of two infinities is NaN and couldn't be sorted.
 */
const endOf = ({ subscriptionState, validUntil }: SubscriptionMembership) =>
  subscriptionState === SubscriptionMembershipState.ACTIVE ? Date.parse(validUntil ?? '9999-12-31') : 0;

/**
 * Calls itself for each required offer, so requirements must never form a circle. Offers without
 * proofs or requirements don't get those keys at all, as spreading undefined adds nothing, while
 * ctaLabel is there even if undefined.
 */
export const toSubscription = (
  { requires, proofs, label, infoText, ctaLabel, ...offer }: MembershipOffer,
  language: Language,
): Subscription => ({
  ...offer,
  label: inLanguage(label, language),
  infoText: inLanguage(infoText, language),
  ctaLabel: ctaLabel && inLanguage(ctaLabel, language),
  ...(proofs && { validIDDocuments: proofs.map((proof) => toIdDocumentType(proof, language)) }),
  ...(requires && { requiredSubscriptions: requires.map((other) => toSubscription(other, language)) }),
});

/** The memberships in the short form in which other records refer to them. */
export const membershipOptions = (ids: SubscriptionId[], language: Language): SubscriptionOption[] =>
  membershipsOnOffer(language)
    .filter(({ id }) => ids.includes(id))
    .map((offer) => ({
      id: offer.id,
      label: offer.label,
      infoText: offer.infoText,
      ctaLabel: offer.ctaLabel,
      signUpType: offer.signUpType,
      purchaseableThroughEventId: offer.purchaseableThroughEventId,
      activationPossible: offer.activationPossible,
      requiredSubscriptions: offer.requiredSubscriptions?.map(({ id, label }) => ({ id, label })),
    }));
