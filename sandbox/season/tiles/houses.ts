/*
 * Builds the rows of houses and the portraits of single houses from the venue list, so names,
 * regions and descriptions are kept in one place. Rows query hosts by id, portraits query the
 * events of one host. Everything is computed once, when the module loads.
 */
import type { HostId, QueryItemId } from '../../../src/app/core/records/index.ts';
import type { MotifName } from '../../images/illustrations.ts';
import { illustration } from '../../images/illustrations.ts';
import type { PaletteName } from '../../images/motifs.ts';
import { venues } from '../venues.ts';
import type { Genre } from '../works/index.ts';
import { Group } from './groups.ts';
import type { Tile } from './tile.ts';
import { eventList, hostList, listHeader, tileList } from './tile.ts';

/**
 * One shared genre is enough, and the order of the venue list is kept. Opera and ballet give the
 * ids 11, 14, 16, 21 and 25. A house without genres, such as 20, matches no row of this kind and
 * turns up only where no ids are asked for.
 */
const housesFor = (...wanted: Genre[]) =>
  hostList({
    hostIds: venues
      .filter(({ genres }) => genres.some((genre) => wanted.includes(genre)))
      .map(({ id }) => id),
  });

/** A house in its own words, with its programme behind it. */
function portrait(hostId: HostId, motif: MotifName, palette: PaletteName): Tile {
  const venue = venues.find(({ id }) => id === hostId);
  // The portraits are made while the module loads, so a mistyped id stops the import at once
  // instead of leaving a tile without name and region.
  if (!venue) throw new Error(`There is no house ${hostId} to portray.`);
  return {
    regionId: venue.regionId,
    title: venue.name,
    ...eventList({ hostId }),
    images: [illustration(motif, palette, 'hostCard')],
    mainImage: listHeader(motif, palette),
    look: { card: 'HOSTCARD', title: venue.name, description: venue.about },
  };
}

/** The rows of the hosts page, and a row of the home page that introduces the smaller houses. */
export const houseTiles: Record<QueryItemId, Tile> = {
  155: {
    title: { de: 'Alle Häuser', en: 'All houses' },
    subtitle: { de: 'Wo bei dir gespielt wird', en: 'The stages near you' },
    ...hostList(),
  },
  156: {
    title: { de: 'Für Oper und Tanz', en: 'For opera and dance' },
    subtitle: { de: 'Mit Graben, Schnürboden und Schwung', en: 'With a pit, a fly tower and a spring' },
    ...housesFor('OPERA', 'BALLET'),
  },
  157: {
    title: { de: 'Konzertsäle', en: 'Concert halls' },
    subtitle: { de: 'Gebaut zum Zuhören', en: 'Built for listening' },
    ...housesFor('CONCERT'),
  },
  158: {
    title: { de: 'Schauspielbühnen', en: 'Playhouses' },
    subtitle: { de: 'Wo jedes Wort zählt', en: 'Where every word counts' },
    ...housesFor('THEATRE'),
  },

  180: {
    title: { de: 'Bühnen mit Charakter', en: 'Stages with character' },
    subtitle: { de: 'Einen Umweg wert', en: 'Worth a detour' },
    ...tileList(Group.Stages),
  },
  181: portrait(14, 'ribbons', 'coral'),
  182: portrait(16, 'lanterns', 'night'),
  183: portrait(17, 'spotlight', 'petrol'),
  184: portrait(24, 'pipes', 'gold'),
  185: portrait(25, 'petals', 'night'),
  186: portrait(23, 'foyer', 'wine'),
};
