import { PartnerStatus } from '../../src/app/core/records/enums.ts';
import type { PartnerId } from '../../src/app/core/records/index.ts';
import type { Language } from './language.ts';
import type { Production } from './production.ts';
import { venues } from './venues.ts';

/** Sells the tickets of an event. Mostly that is the house itself. */
export interface Partner {
  id: PartnerId;
  name: string;
  /** Buyers confirm them before they book. */
  entryRules?: { text: Record<Language, string>; link: string };
  /** Only sells to customers who have given their phone number and address. */
  wantsAddress?: boolean;
}

/** How many tickets one order can hold, whoever the organiser is. */
export const MOST_TICKETS = 6;

export const partnerOf = ({ partner, venue }: Production): Partner =>
  partner ?? { id: venue.partnerId, name: venue.name };

/** Visits the houses, and its ticket system is down. */
export const touringCompany: Partner = { id: 190, name: 'Gastspielkontor Wanderhalm' };

/** Floods the stage, and now and then the front rows. */
export const waterTheatre: Partner = {
  id: 191,
  name: 'Wassertheater Funkenhalm',
  entryRules: {
    text: {
      de: '<p>In den ersten drei Reihen wird es nass. Am Einlass leihen wir dir ein <strong>Regencape</strong>.</p><p>Kinder unter sechs Jahren und große Taschen können wir nicht einlassen.</p>',
      en: '<p>The first three rows get wet. We lend you a <strong>rain cape</strong> at the entrance.</p><p>We can’t let in children under six or large bags.</p>',
    },
    link: 'https://funkenhalm.example/einlass',
  },
  wantsAddress: true,
};

/** Sends its winners a postcard. */
export const diceEnsemble: Partner = { id: 192, name: 'Ensemble Glückspilz', wantsAddress: true };

/** Travels with its costumes and its own ticket system, which takes its time. */
export const migrantDancers: Partner = { id: 193, name: 'Ballettkompanie Zugvogel' };

export const partnerStatus = new Map<PartnerId, PartnerStatus>([
  ...venues.map(({ partnerId }) => [partnerId, PartnerStatus.OK] as const),
  [touringCompany.id, PartnerStatus.ERROR],
  [waterTheatre.id, PartnerStatus.OK],
  [diceEnsemble.id, PartnerStatus.OK],
  [migrantDancers.id, PartnerStatus.WARNING],
]);
