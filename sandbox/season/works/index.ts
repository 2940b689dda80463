/*
 * Gathers the repertoire lists under their genres and passes on the types, so that importers need
 * just this one module.
 */
import { ballets } from './ballets.ts';
import { concerts } from './concerts.ts';
import { operas } from './operas.ts';
import { plays } from './plays.ts';
import type { Genre, Work } from './work.ts';

export type { Genre, Work } from './work.ts';

/**
 * The ballets, concerts and operas carry no genre of their own; the key is the only place that
 * tells it. Code that flattens the lists has to take the key along. Record asks for a list under
 * each member of Genre, so a genre added to that union fails to compile until it has an entry
 * here. The lists are referenced, not copied: sorting works.OPERA in place would reorder the
 * operas array itself.
 */
export const works: Record<Genre, Work[]> = {
  OPERA: operas,
  CONCERT: concerts,
  BALLET: ballets,
  THEATRE: plays,
};
