import { SubscriptionSignUpType } from '../../src/app/core/records/enums.ts';
import type { Subscription, SubscriptionId, SubscriptionOption } from '../../src/app/core/records/index.ts';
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

export type MembershipOffer = Omit<
  Subscription,
  'label' | 'infoText' | 'ctaLabel' | 'requiredSubscriptions'
> & {
  label: Localized;
  infoText: Localized;
  ctaLabel?: Localized;
  /** Comes first. */
  requires?: MembershipOffer;
  /** People choose one of them. */
  proofs?: Proof[];
};

const common = {
  signUpType: SubscriptionSignUpType.SignUp,
  subscriptionState: 'ACTIVE',
  activationPossible: true,
  showInProfile: true,
} as const;

export const membership: MembershipOffer = {
  ...common,
  id: 10,
  priority: 30,
  label: { de: 'Lakmora Mitgliedschaft', en: 'Lakmora membership' },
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
  faq: 'u27',
  proofs: [identityCard, youthCard, trainingCertificate, studentStatus],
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
  requires: membership,
};

/** What people can become a member of. */
export const membershipsOnOffer = (language: Language): Subscription[] =>
  [membership, under27, friendsMembership].map((offer) => toSubscription(offer, language));

export const toSubscription = (
  { requires, proofs, label, infoText, ctaLabel, ...offer }: MembershipOffer,
  language: Language,
): Subscription => ({
  ...offer,
  label: inLanguage(label, language),
  infoText: inLanguage(infoText, language),
  ctaLabel: ctaLabel && inLanguage(ctaLabel, language),
  ...(proofs && { validIDDocuments: proofs.map((proof) => toIdDocumentType(proof, language)) }),
  ...(requires && { requiredSubscriptions: [toSubscription(requires, language)] }),
});

/** The memberships in the short form in which other records refer to them. */
export const membershipOptions = (ids: SubscriptionId[], language: Language): SubscriptionOption[] =>
  membershipsOnOffer(language)
    .filter(({ id }) => ids.includes(id))
    .map(({ id, label, ctaLabel, signUpType, activationPossible, requiredSubscriptions }) => ({
      id,
      label,
      ctaLabel,
      signUpType,
      activationPossible,
      requiredSubscriptions: requiredSubscriptions?.map(({ id, label }) => ({ id, label })),
    }));
