/*
 * Builds the image sources for productions and venues. Posters, host pictures and maps are
 * addressed by id, while the further pictures are illustrations chosen by the venue's building
 * style.
 */
import type { BuildingStyle } from '../../images/buildings.ts';
import type { MotifName } from '../../images/illustrations.ts';
import { illustration } from '../../images/illustrations.ts';
import type { PosterFormat } from '../../images/posters.ts';
import type { Language } from '../language.ts';
import type { Production } from '../production.ts';
import type { Venue } from '../venues.ts';

/** Posters bear a title, so they too come in a language. */
export const poster = (production: Production, language: Language, format: PosterFormat) => ({
  src: `/images/events/${production.id}/${language}/${format}`,
});

export const hostPicture = (venue: Venue) => ({ src: `/images/hosts/${venue.id}` });

/**
 * The result is undefined for a venue without a map, so callers must be ready for a missing
 * picture.
 */
export const streetMap = ({ id, withoutMap }: Venue) =>
  withoutMap ? undefined : { src: `/images/hosts/${id}/map` };

/** What there is to see in each kind of house. */
const sights: Record<BuildingStyle, MotifName[]> = {
  temple: ['hall', 'foyer'],
  arcade: ['foyer', 'curtain'],
  pavilion: ['pipes', 'foyer'],
  factory: ['spotlight', 'hall'],
  meadow: ['lanterns'],
  chapel: ['pipes'],
};

export function furtherPictures({ id, style }: Venue) {
  const palettes = ['night', 'petrol', 'wine'] as const;
  // The palette moves on with both venue and picture: venue 4 in arcade style gets the foyer in
  // petrol (5th of the cycle, index 1) and the curtain in wine (index 2).
  return sights[style].map((motif, index) => ({
    src: illustration(motif, palettes[(id + index) % palettes.length], 'gallery'),
  }));
}
