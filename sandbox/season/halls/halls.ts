import type { Block, Hall, Level } from './hall.ts';

const stalls = { de: 'Parkett', en: 'Stalls' };
const circle = { de: 'Rang', en: 'Circle' };

const onOneDrawing = (level: Level): Hall => ({ levels: [level] });

/** Equal blocks side by side, with a gap between them. */
const divide = ([from, to]: Block, count: number, gap = 1): Block[] => {
  const width = (to - from + gap) / count;
  return Array.from({ length: count }, (_, index) => {
    const start = from + width * index;
    return [start, start + width - gap];
  });
};

const horseshoe = { radius: 12, bend: 17.5, stage: { width: 15, depth: 3.4, ahead: 14.5 } };
const leftArm: Block = [-32, -17.5];
const bottom: Block = [-16.3, 16.3];
const rightArm: Block = [17.5, 32];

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
          blocks: [
            [-9, -0.8],
            [0.8, 9],
          ],
        },
      ],
    },
    {
      ...horseshoe,
      id: 'first-circle',
      name: { de: '1. Rang', en: 'Dress circle' },
      sectors: [
        {
          name: { de: 'Logen links', en: 'Boxes left' },
          rows: 'BC',
          blocks: divide(leftArm, 5),
          rowTicketLabelType: 'BOX',
        },
        { name: { de: '1. Rang', en: 'Dress circle' }, rows: 'ABBB', blocks: [bottom] },
        {
          name: { de: 'Logen rechts', en: 'Boxes right' },
          rows: 'BC',
          blocks: divide(rightArm, 5),
          rowTicketLabelType: 'BOX',
        },
      ],
    },
    {
      ...horseshoe,
      id: 'second-circle',
      name: { de: '2. Rang', en: 'Upper circle' },
      sectors: [
        { name: { de: '2. Rang', en: 'Upper circle' }, rows: 'CCDD', blocks: [leftArm, bottom, rightArm] },
      ],
    },
    {
      ...horseshoe,
      id: 'gallery',
      name: { de: 'Galerie', en: 'Gallery' },
      sectors: [
        { name: { de: 'Galerie', en: 'Gallery' }, rows: 'DDEEE', blocks: [leftArm, bottom, rightArm] },
      ],
    },
  ],
};

export const concertHall = onOneDrawing({
  radius: 11.5,
  stage: { width: 15, depth: 13, isSurrounded: true },
  sectors: [
    { name: stalls, rows: 'AAAAAAABBBBBBBB', blocks: divide([-8, 8], 2, 0.8) },
    {
      name: { de: 'Terrasse links', en: 'Terrace left' },
      rows: 'BBBBCCCCC',
      blocks: divide([-23, -9], 2, 0.8),
    },
    {
      name: { de: 'Terrasse rechts', en: 'Terrace right' },
      rows: 'BBBBCCCCC',
      blocks: divide([9, 23], 2, 0.8),
    },
    {
      name: { de: 'Balkon', en: 'Balcony' },
      rows: 'CCCDDDD',
      behind: 16.5,
      blocks: divide([-8, 8], 4, 0.8),
    },
    { name: { de: 'Chorbalkon', en: 'Choir balcony' }, rows: 'EEEE', blocks: [[28, 44.3]] },
  ],
});

export const spaTheatre = onOneDrawing({
  radius: 34,
  stage: { width: 14, depth: 4, ahead: 2.5 },
  sectors: [
    { name: stalls, rows: 'AAAAABBBBBBCCCC', blocks: divide([-9, 9], 2, 1.4) },
    { name: circle, rows: 'CCDD', behind: 16.5, blocks: divide([-9, 9], 3, 1.4) },
    { name: { de: 'Galerie', en: 'Gallery' }, rows: 'DEEE', behind: 22, blocks: divide([-9, 9], 3, 1.4) },
  ],
});

export const shoebox = onOneDrawing({
  radius: 60,
  stage: { width: 16, depth: 4 },
  sectors: [
    {
      name: stalls,
      rows: 'AAAAABBBBBBBCCCCCC',
      blocks: [
        [-9, -0.8],
        [0.8, 9],
      ],
    },
    {
      name: { de: 'Balkon', en: 'Balcony' },
      rows: 'DDDEE',
      behind: 19.5,
      blocks: [
        [-9, -0.8],
        [0.8, 9],
      ],
    },
  ],
});

export const playhouse = onOneDrawing({
  radius: 30,
  stage: { width: 14, depth: 4 },
  sectors: [
    {
      name: stalls,
      rows: 'AAAAABBBBBBCCCCC',
      blocks: [
        [-8.4, -0.8],
        [0.8, 8.4],
      ],
    },
    {
      name: circle,
      rows: 'CDDD',
      behind: 17.5,
      blocks: [
        [-8.4, -0.8],
        [0.8, 8.4],
      ],
    },
  ],
});

export const boatyard = onOneDrawing({
  radius: 400,
  stage: { width: 22, depth: 5 },
  sectors: [
    {
      name: { de: 'Tribüne', en: 'Stand' },
      rows: 'AAAAABBBBBBCCCCCC',
      blocks: [
        [-11, -0.8],
        [0.8, 11],
      ],
    },
  ],
});

export const chamberHall: Hall = {
  ...onOneDrawing({
    radius: 30,
    stage: { width: 12, depth: 3 },
    sectors: [{ name: stalls, rows: 'AAABBBBCCCCCC', blocks: [[-7.1, 7.1]] }],
  }),
  keepsFree: 'EAST_WEST',
};

export const lakeStage = onOneDrawing({
  radius: 22,
  stage: { width: 16, depth: 4 },
  sectors: [
    { name: { de: 'Tribüne', en: 'Stand' }, rows: 'AAAAAABBBBBBBB', blocks: divide([-11, 11], 3, 1) },
    {
      name: { de: 'Oberrang', en: 'Upper stand' },
      rows: 'CCCCCCCDDDDDDD',
      behind: 15.5,
      blocks: divide([-11, 11], 4, 1),
    },
  ],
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
      blocks: [
        [-8, -1.2],
        [1.2, 8],
      ],
    },
  ],
});

const ring = (name: string, rows: string, behind: number, blocks: Block[]) =>
  blocks.map((block, index) => ({ name: `Block ${name}${index + 1}`, rows, behind, blocks: [block] }));

export const gasometer: Hall = {
  isLayered: true,
  levels: [
    {
      radius: 18,
      stage: { width: 22, depth: 14, ahead: 2 },
      sectors: [
        ...ring('A', 'AAAAAAAAAAAA', 0, divide([-16, 16], 4, 1.2)),
        ...ring('B', 'BBBBBBBCCCCCC', 14, divide([-36, 36], 8, 1.2)),
        ...ring('C', 'DDDDDDDEEEEEEE', 29, divide([-36, 36], 10, 1.2)),
      ],
    },
  ],
};
