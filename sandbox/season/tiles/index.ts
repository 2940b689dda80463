/*
 * Gathers the tiles of all pages into one record, where they are looked up by id.
 */
import type { QueryItemId } from '../../../src/app/core/records/index.ts';
import { communityTiles } from './community.ts';
import { genreTiles } from './genres.ts';
import { homeTiles } from './home.ts';
import { houseTiles } from './houses.ts';
import { ideaTiles } from './ideas.ts';
import { lotteryTiles } from './lottery.ts';
import type { Tile } from './tile.ts';

export { Group, groups } from './groups.ts';
export type { Look, Tile } from './tile.ts';

/**
 * Ids must be unique across these records: on a clash the later spread silently replaces the
 * earlier tile.
 */
export const tiles: Record<QueryItemId, Tile> = {
  ...homeTiles,
  ...genreTiles,
  ...ideaTiles,
  ...houseTiles,
  ...communityTiles,
  ...lotteryTiles,
};
