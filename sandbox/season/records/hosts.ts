/*
 * Turns a venue into the host record, with its texts, pictures and position, and supplies the city
 * and contact data that events.ts also uses. Phone and mail are derived from the partner's id
 * alone, so hosts and events show the same contact for one partner.
 */
import type { Host, PartnerId } from '../../../src/app/core/records/index.ts';
import type { Language } from '../language.ts';
import { inLanguage } from '../language.ts';
import { regions } from '../regions.ts';
import type { Venue } from '../venues.ts';
import { furtherPictures, hostPicture, streetMap } from './pictures.ts';

/**
 * A city abroad wins over the region's label. If the region isn't found either, the result is an
 * empty string, not undefined.
 */
export const cityOf = (venue: Venue) =>
  venue.abroad?.city ?? regions.find(({ id }) => id === venue.regionId)?.label ?? '';

/**
 * A closed venue keeps its record but has no active events and shows only its main picture.
 */
export function toHost(venue: Venue, language: Language): Host {
  return {
    id: venue.id,
    hostBasicInfo: {
      id: venue.id,
      name: venue.name,
      shortDescription: `${inLanguage(venue.motto, language)}. ${inLanguage(venue.about, language)}`,
      markerLabel: venue.marker,
      full: hostPicture(venue),
      hasActiveEvents: !venue.closed,
      partnerId: venue.partnerId,
      partnerPhone: phoneOf(venue.partnerId),
      partnerEmail: mailOf(venue.partnerId),
    },
    hostDetails: {
      images: [hostPicture(venue), ...(venue.closed ? [] : furtherPictures(venue))],
      description: `<p>${venue.about[language]}</p>`,
      mapScreenshot: streetMap(venue),
      address: venue.address,
      latitude: venue.latitude,
      longitude: venue.longitude,
    },
  };
}

export const phoneOf = (partnerId: PartnerId) => `+43 5550 ${partnerId}`;
export const mailOf = (partnerId: PartnerId) => `karten.${partnerId}@lakmora.example`;
