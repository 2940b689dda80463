import type { QueryItemId } from '../../../src/app/core/records/index.ts';

/** The first three stand for a page, and the edition's configuration names them. The others fill a row. */
export const Group = {
  Home: 2,
  Hosts: 4,
  Community: 7,
  Genres: 20,
  Ideas: 21,
  Stages: 22,
  Festivals: 23,
} as const;

/** The tiles of each group, in the order in which they are shown. A tile in two groups keeps the rank of the first. */
export const groups: Record<number, QueryItemId[]> = {
  [Group.Home]: [140, 141, 142, 151, 160, 152, 143, 153, 155, 50, 170, 154, 180, 144, 145, 146],
  [Group.Hosts]: [155, 156, 157, 158],
  [Group.Community]: [190, 191, 192, 193, 194, 195],
  [Group.Genres]: [161, 162, 163, 164, 165, 166],
  [Group.Ideas]: [171, 172, 173, 174, 175, 178, 176, 177],
  [Group.Stages]: [181, 182, 183, 184, 185, 186],
  // Announced, but not yet filled.
  [Group.Festivals]: [],
};
