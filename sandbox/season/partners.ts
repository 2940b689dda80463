import { PartnerStatus } from '../../src/app/core/records/enums.ts';
import type { PartnerId } from '../../src/app/core/records/index.ts';
import { venues } from './venues.ts';

/** Sells the tickets of an event. Mostly that is the house itself. */
export interface Partner {
  id: PartnerId;
  name: string;
}

/** Visits the houses, and its ticket system is down. */
export const touringCompany: Partner = { id: 190, name: 'Gastspielkontor Wanderhalm' };

export const partnerStatus = new Map<PartnerId, PartnerStatus>([
  ...venues.map(({ partnerId }) => [partnerId, PartnerStatus.OK] as const),
  [touringCompany.id, PartnerStatus.ERROR],
]);
