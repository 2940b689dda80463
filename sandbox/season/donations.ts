/*
 * Holds the donations on offer and turns them into the form that the app receives. An entry keeps
 * its texts in both languages, and its questions and membership in a shape that is easy to write
 * by hand. toContributionOption settles the language and derives the type, the subscription and
 * the form from these, so an entry never states them itself.
 */
import { ContributionInputType, ContributionOptionType } from '../../src/app/core/records/contribution.ts';
import type { ContributionOption } from '../../src/app/core/records/index.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import type { MembershipOffer } from './memberships.ts';
import { chairSponsorship, toSubscription } from './memberships.ts';
import { migrantDancers } from './partners.ts';
import { CURRENCY } from './price-lists.ts';

/**
 * The omitted fields are either added again in another shape, like the title and description, or
 * worked out on conversion. The rest passes through unchanged, so a new plain field of
 * ContributionOption needs no further code here.
 */
export interface Donation extends Omit<
  ContributionOption,
  'type' | 'title' | 'description' | 'currency' | 'form'
> {
  title: Localized;
  description: Localized;
  /** What its page has to know beyond the amount. */
  questions?: { key: string; label: Localized }[];
  /** A membership that comes with it, for a year. */
  membership?: MembershipOffer;
}

/**
 * Wraps plain numbers: amounts(10, 25) becomes two objects with the amounts 10 and 25. It is
 * called while the module loads, so it has to stand above the constants that use it.
 */
const amounts = (...all: number[]) => all.map((amount) => ({ amount }));

/**
 * Has a name of its own so that other modules can refer to it, and must be declared before the
 * list that includes it. The title is a single string because it reads the same in both languages.
 * The initial custom amount of 15 has to stay within the limits of 5 and 500 if these are changed.
 */
export const youngOpera: Donation = {
  id: 81,
  partnerId: 101,
  title: 'Junges Musiktheater Marenau',
  description: {
    de: '<p>Achtzig Kinder, eine Oper, ein Jahr Proben: Mit deiner Spende singen alle mit, <b>auch wenn zu Hause das Geld fehlt</b>.</p>',
    en: '<p>Eighty children, one opera, a year of rehearsals: your donation lets everyone sing, <b>even if money is short at home</b>.</p>',
  },
  inputType: ContributionInputType.Button,
  amounts: amounts(10, 25, 50),
  amountsStartAtZero: true,
  customAmount: true,
  customAmountInitialValue: 15,
  customAmountMin: 5,
  customAmountMax: 500,
};

/** One for each way to choose an amount. The first of a partner is also offered to those who buy its tickets. */
export const donations: Donation[] = [
  youngOpera,
  {
    id: 82,
    partnerId: 103,
    title: { de: 'Neue Stücke für Marenau', en: 'New plays for Marenau' },
    description: {
      de: '<p>Jedes Jahr schreibt jemand sechs Monate lang nur für unser Studio. Schenk ein paar Tage dazu.</p>',
      en: '<p>Every year somebody spends six months writing for our studio alone. Add a few days to them.</p>',
    },
    inputType: ContributionInputType.SliderSteps,
    amounts: amounts(0, 5, 10, 15, 20, 25, 30),
  },
  {
    id: 83,
    partnerId: 202,
    title: { de: 'Eine Pfeife für die Orgel', en: 'A pipe for the organ' },
    description: {
      de: '<p>Von 3.412 Pfeifen sind 600 heiser. Jeder Euro hilft einer von ihnen wieder zu Stimme.</p>',
      en: '<p>Of 3,412 pipes, 600 are hoarse. Every euro helps one of them back to its voice.</p>',
    },
    inputType: ContributionInputType.SliderStepless,
    amounts: amounts(0, 100),
  },
  {
    id: 84,
    partnerId: 202,
    title: { de: 'Eine Scheibe für die Orangerie', en: 'A pane for the orangery' },
    description: {
      de: '<p>Für 30&nbsp;€ wird eine der zwölfhundert Scheiben neu verkittet, und dein Name steht klein in der Ecke.</p>',
      en: '<p>€30 sets one of the twelve hundred panes in new putty, with your name in small letters in its corner.</p>',
    },
    inputType: ContributionInputType.NoMultiInput,
    amounts: amounts(30),
    questions: [{ key: 'name', label: { de: 'Name auf der Scheibe', en: 'Name on the pane' } }],
  },
  {
    id: 85,
    partnerId: 202,
    title: { de: 'Ein Stuhl für das Orchester', en: 'A chair for the orchestra' },
    description: chairSponsorship.infoText,
    inputType: ContributionInputType.Button,
    amounts: amounts(40, 60, 80),
    membership: chairSponsorship,
  },
  {
    id: 86,
    partnerId: migrantDancers.id,
    title: { de: 'Ein Paar Spitzenschuhe', en: 'A pair of pointe shoes' },
    description: {
      de: '<p>Eine Paquita tanzt am Abend ein Paar durch. 10&nbsp;€ bezahlen die Bänder für das nächste.</p>',
      en: '<p>A Paquita wears out a pair a night. €10 pays for the ribbons of the next.</p>',
    },
    inputType: ContributionInputType.NoMultiInput,
    amounts: amounts(10),
  },
];

/**
 * Takes the four fields out by name so that the remaining ones can be spread into the result.
 * Without this, the raw questions and the whole membership offer would be sent along too.
 */
export function toContributionOption(
  { title, description, questions, membership, ...donation }: Donation,
  language: Language,
): ContributionOption {
  // Each question becomes a required text input. Donation 84, asked for in English, gives one
  // field with the key "name" and the label "Name on the pane". Without questions the result is
  // undefined, and so is the form below.
  const fields = questions?.map(({ key, label }) => ({
    key,
    type: 'input',
    props: { label: inLanguage(label, language), type: 'text', required: true },
  }));
  // The presence of a membership decides two things together: donation 85 becomes a Membership
  // with one subscription in its list, the others become a Gift whose subscriptions are undefined.
  // The form is sent as a JSON string, not as an array, so whoever reads it has to parse it first.
  return {
    ...donation,
    type: membership ? ContributionOptionType.Membership : ContributionOptionType.Gift,
    subscriptions: membership && [toSubscription(membership, language)],
    title: inLanguage(title, language),
    description: inLanguage(description, language),
    currency: CURRENCY,
    form: fields && JSON.stringify(fields),
  };
}
