/*
 * Turns tags into tiles that each open the events carrying that tag. Tile 160 is the row around
 * them: it asks for Group.Genres, and groups.ts fills that group with 161 to 166.
 */
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { illustration } from '../../images/illustrations.ts';
import { familyTag, genreTags, openAirTag } from '../tags.ts';
import { Group } from './groups.ts';
import type { Tile } from './tile.ts';
import { eventList, listHeader, tileList } from './tile.ts';

/**
 * The result is spread first, so that a tile can add pictures to it. Tiles without pictures pass a
 * colour instead, which is separate from the colour of the tag: 163 queries tag 55 and paints its
 * card #f2b134, though the tag itself is #1e7b45.
 */
const genre = ({ id, label }: typeof familyTag, colour?: string): Tile => ({
  title: label,
  ...eventList({ tagids: [id] }),
  look: { card: 'TEXTOVER', colour },
});

/** A row that opens the programme by its kinds. */
export const genreTiles: Record<QueryItemId, Tile> = {
  160: {
    title: { de: 'Worauf hast du Lust?', en: 'What are you in the mood for?' },
    subtitle: { de: 'Das Programm nach Sparten', en: 'The programme by genre' },
    ...tileList(Group.Genres),
  },
  161: {
    ...genre(genreTags.OPERA),
    images: [illustration('arches', 'wine', 'textOver')],
    mainImage: listHeader('arches', 'wine'),
  },
  162: {
    ...genre(genreTags.CONCERT),
    images: [illustration('pipes', 'petrol', 'textOver')],
    mainImage: listHeader('pipes', 'petrol'),
  },
  163: genre(familyTag, '#f2b134'),
  164: {
    ...genre(genreTags.BALLET),
    images: [illustration('ribbons', 'night', 'textOver')],
    mainImage: listHeader('ribbons', 'night'),
  },
  165: genre(genreTags.THEATRE, '#5b0f31'),
  // Hohenquell has no such stage, so the list is empty in that region.
  166: {
    ...genre(openAirTag),
    images: [illustration('lanterns', 'night', 'textOver')],
    mainImage: listHeader('lanterns', 'night'),
  },
};
