/*
 * Describes houses as plain data: how the rows bend, where the stage stands, which blocks lie
 * where and which seats are special. No seat is placed here; layoutOf turns a hall into points and
 * ids and keeps the result for that hall object, so a later change to the object would go
 * unnoticed. Sectors are numbered in the order in which they stand, through all levels of a hall,
 * and that number begins each seat's id: inserting or moving one gives other ids to the seats it
 * displaces.
 */
import { SpecialSeatType } from '../../../src/app/core/records/seatplan.ts';
import type { Block, Hall, Level, Sector } from './hall.ts';

const { Wheelchair, WheelchairCompanion, WheelchairOrCompanion, PartialView, Armrest } = SpecialSeatType;

const stalls = { de: 'Parkett', en: 'Stalls' };
const circle = { de: 'Rang', en: 'Circle' };
const balcony = { de: 'Balkon', en: 'Balcony' };
const gallery = { de: 'Galerie', en: 'Gallery' };
const stand = { de: 'Tribüne', en: 'Stand' };

const onOneDrawing = (level: Level): Hall => ({ levels: [level] });

/** Equal blocks with gangways between them. */
function divide(count: number, [from, to]: Block, gangway = 1.5): Block[] {
  // The last block has no gangway after it, so one is added to the length, and that block ends
  // exactly at `to`. Two blocks in [-9, 9] give a step of (18 + 1.5) / 2 = 9.75, hence [-9, -0.75]
  // and [0.75, 9].
  const step = (to - from + gangway) / count;
  return Array.from({ length: count }, (_, index) => [
    from + step * index,
    from + step * (index + 1) - gangway,
  ]);
}

/**
 * The side blocks begin at 18, just past the bend at 17.5, and so stand on the straight part; the
 * middle one ends at 16.2, still on the curve.
 */
const horseshoe = { radius: 12, bend: 17.5, stage: { width: 15, depth: 3.4, ahead: 14.5 } };
const left: Block = [-32.5, -18];
const middle: Block = [-16.2, 16.2];
const right: Block = [18, 32.5];

/**
 * A box number takes the place of the row, so seat numbers run on from the front row of a box into
 * its second. Boxes count from left to right on both sides: box 1 on the left and box 5 on the
 * right are the outermost, which is why those two have the restricted view.
 */
export const operaHouse: Hall = {
  levels: [
    {
      id: 'stalls',
      name: stalls,
      radius: 34,
      stage: { width: 17, depth: 4, ahead: 3 },
      sectors: [
        {
          name: stalls,
          rows: 'AAAAAAABBBBBBBBCCCCCC',
          blocks: divide(2, [-9, 9]),
          special: { '21/1': Wheelchair, '21/2': WheelchairCompanion, '21/26': WheelchairOrCompanion },
        },
      ],
    },
    {
      ...horseshoe,
      id: 'first-circle',
      name: { de: '1. Rang', en: 'Dress circle' },
      sectors: [
        {
          name: { de: '1. Rang links', en: 'Dress circle left' },
          rows: 'BC',
          blocks: divide(5, left, 1),
          rowTicketLabelType: 'BOX',
          special: { '1/3': PartialView, '1/4': PartialView },
        },
        { name: { de: '1. Rang', en: 'Dress circle' }, rows: 'ABBB', blocks: [middle] },
        {
          name: { de: '1. Rang rechts', en: 'Dress circle right' },
          rows: 'BC',
          blocks: divide(5, right, 1),
          rowTicketLabelType: 'BOX',
          special: { '5/3': PartialView, '5/4': PartialView },
        },
      ],
    },
    {
      ...horseshoe,
      id: 'second-circle',
      name: { de: '2. Rang', en: 'Upper circle' },
      sectors: [{ name: { de: '2. Rang', en: 'Upper circle' }, rows: 'CCDD', blocks: [left, middle, right] }],
    },
    {
      ...horseshoe,
      id: 'gallery',
      name: gallery,
      sectors: [{ name: gallery, rows: 'DDEEE', blocks: [left, middle, right] }],
    },
  ],
};

/**
 * `behind` includes the gaps between tiers: 15 rows of stalls and 1.5 free give 16.5, then 4 rows
 * of circle and 1.5 free give 22.
 */
export const spaTheatre = onOneDrawing({
  radius: 34,
  stage: { width: 14, depth: 4, ahead: 2.5 },
  sectors: [
    { name: stalls, rows: 'AAAAABBBBBBCCCC', blocks: divide(2, [-9, 9]) },
    { name: circle, rows: 'CCDD', behind: 16.5, blocks: divide(3, [-9, 9]) },
    { name: gallery, rows: 'DEEE', behind: 22, blocks: divide(3, [-9, 9]) },
  ],
});

/** People sit all around the orchestra. */
export const concertHall = onOneDrawing({
  radius: 11.5,
  stage: { width: 13, depth: 12, ahead: 2, isSurrounded: true },
  sectors: [
    {
      name: stalls,
      rows: 'AAAAAAABBBBBBBB',
      blocks: divide(2, [-8, 8], 0.8),
      special: { '15/1': Wheelchair, '15/2': WheelchairCompanion },
    },
    {
      name: { de: 'Terrasse links', en: 'Terrace left' },
      rows: 'BBBBCCCCC',
      blocks: divide(2, [-24.8, -10.8], 0.8),
    },
    {
      name: { de: 'Terrasse rechts', en: 'Terrace right' },
      rows: 'BBBBCCCCC',
      blocks: divide(2, [10.8, 24.8], 0.8),
    },
    { name: balcony, rows: 'CCCDDDD', behind: 16.5, blocks: divide(4, [-8, 8], 0.8) },
    { name: { de: 'Chorbalkon', en: 'Choir balcony' }, rows: 'EEEE', blocks: [[28, 44.3]] },
  ],
});

export const longHall = onOneDrawing({
  radius: 60,
  stage: { width: 16, depth: 4 },
  sectors: [
    { name: stalls, rows: 'AAAAABBBBBBBCCCCCC', blocks: divide(2, [-9, 9]) },
    { name: balcony, rows: 'DDDEE', behind: 19.5, blocks: divide(2, [-9, 9]) },
  ],
});

export const chamberHall = onOneDrawing({
  radius: 36,
  stage: { width: 12, depth: 3 },
  sectors: [{ name: stalls, rows: 'AAABBBBCCCCCC', blocks: [[-7.3, 7.3]] }],
});

/**
 * Keys in `special` count within their own sector: '1/1' in the circle is its front row, though
 * 17.5 rows stand before it. A key that fits no seat marks nothing and raises no error, so check
 * the keys whenever blocks or rows change.
 */
export const playhouse = onOneDrawing({
  radius: 30,
  stage: { width: 14, depth: 4 },
  sectors: [
    {
      name: stalls,
      rows: 'AAAAABBBBBBCCCCC',
      blocks: divide(2, [-8.4, 8.4]),
      special: {
        '5/8': Armrest,
        '5/9': Armrest,
        '16/1': Wheelchair,
        '16/2': WheelchairCompanion,
        '16/23': WheelchairOrCompanion,
        '16/24': WheelchairOrCompanion,
      },
    },
    {
      name: circle,
      rows: 'CDDD',
      behind: 17.5,
      blocks: divide(2, [-8.4, 8.4]),
      special: { '1/1': PartialView, '1/24': PartialView },
    },
  ],
});

/**
 * So large a radius leaves the rows all but straight: 11 seats out they bend by about 11² / (2 ×
 * 400) = 0.15 of a seat.
 */
export const boatyard = onOneDrawing({
  radius: 400,
  stage: { width: 22, depth: 5 },
  sectors: [{ name: stand, rows: 'AAAAABBBBBBCCCCCC', blocks: divide(2, [-11, 11]) }],
});

export const studio = onOneDrawing({
  radius: 400,
  stage: { width: 10, depth: 3 },
  sectors: [{ name: { de: 'Saal', en: 'Room' }, rows: 'AAAAAAAAA', blocks: [[-5, 5]] }],
});

export const church = onOneDrawing({
  radius: 2000,
  stage: { width: 8, depth: 3 },
  sectors: [
    {
      name: { de: 'Mittelschiff', en: 'Nave' },
      rows: 'AAAAAABBBBBBBCCCCCCC',
      blocks: divide(2, [-8, 8], 2.4),
    },
  ],
});

export const lakeStage = onOneDrawing({
  radius: 22,
  stage: { width: 16, depth: 4 },
  sectors: [
    { name: stand, rows: 'AAAAAABBBBBBBB', blocks: divide(3, [-11, 11], 1) },
    {
      name: { de: 'Obere Tribüne', en: 'Upper stand' },
      rows: 'CCCCCCCDDDDDDD',
      behind: 15.5,
      blocks: divide(4, [-11, 11], 1),
    },
  ],
});

/**
 * Makes a sector of each block, so each has its own id, and rows and seats count from 1 again in
 * it.
 */
const ring = (letter: string, rows: string, behind: number, blocks: Block[]): Sector[] =>
  blocks.map((block, index) => {
    const mark = `${letter}${index + 1}`;
    return { name: `Block ${mark}`, mark, rows, behind, blocks: [block] };
  });

/**
 * On a radius of 18, ring A spans 36 seats, about 115 degrees, while B and C span 75, about 239.
 * Two free rows part the rings: 12 + 2 = 14, and 14 + 13 + 2 = 29.
 */
export const gasometer: Hall = {
  isLayered: true,
  levels: [
    {
      radius: 18,
      stage: { width: 20, depth: 12, ahead: 3 },
      sectors: [
        ...ring('A', 'AAAAAAAAAAAA', 0, divide(4, [-18, 18], 3.2)),
        ...ring('B', 'BBBBBBBCCCCCC', 14, divide(8, [-37.5, 37.5], 1.9)),
        ...ring('C', 'DDDDDDDEEEEEEE', 29, divide(10, [-37.5, 37.5], 1.4)),
      ],
    },
  ],
};
