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

/** In one order, whoever the organiser is. */
export const MOST_TICKETS = 6;

export const partnerOf = ({ partner, venue }: Production): Partner =>
  partner ?? { id: venue.partnerId, name: venue.name };

/** Visits the houses, and its ticket system is down. */
export const touringCompany: Partner = { id: 190, name: 'Gastspielkontor Wanderhalm' };

/** Plays where fire and water are part of the evening. */
export const islandFestival: Partner = {
  id: 191,
  name: 'Inselfestspiele Funkenhalm',
  entryRules: {
    text: {
      de: '<p>Zur Spielstätte führt ein Steg ohne Geländer. <strong>Kinder unter sechs Jahren</strong> können wir nicht einlassen, große Taschen bleiben an Land.</p><p>Bei Gewitter verschieben wir auf den nächsten Abend.</p>',
      en: '<p>The way to the stage is a jetty without a handrail. We can’t let in <strong>children under six</strong>, and large bags stay ashore.</p><p>In a thunderstorm we postpone to the next evening.</p>',
    },
    link: 'https://funkenhalm.example/einlass',
  },
  wantsAddress: true,
};

export const partnerStatus = new Map<PartnerId, PartnerStatus>([
  ...venues.map(({ partnerId }) => [partnerId, PartnerStatus.OK] as const),
  [touringCompany.id, PartnerStatus.ERROR],
  [islandFestival.id, PartnerStatus.OK],
]);
