import type { BrightcoveParameters } from '../../src/app/core/records/index.ts';
import { illustration } from '../images/illustrations.ts';
import type { Localized } from './language.ts';

/** The account with which the houses sign in at the video platform. */
export const videoAccount: BrightcoveParameters = {
  accountId: 'lakmora',
  policyKey: 'sandbox-policy',
  playerId: 'stage',
};

/** What the houses have uploaded. */
export const videos: { id: string; name: Localized; poster: string }[] = [
  {
    id: 'lakmora-curtain',
    name: { de: 'Trailer: <i>Der Vorhang geht auf</i>', en: 'Trailer: <i>The curtain rises</i>' },
    poster: illustration('curtain', 'wine', 'half'),
  },
  {
    id: 'lakmora-lake',
    name: { de: 'Eine Runde ums Haus, einmal um den See', en: 'Around the house, and once around the lake' },
    poster: illustration('lake', 'night', 'half'),
  },
  {
    id: 'lakmora-hall',
    name: { de: 'Aus der Probe: die letzten acht Takte', en: 'From the rehearsal: the last eight bars' },
    poster: illustration('hall', 'petrol', 'half'),
  },
];
