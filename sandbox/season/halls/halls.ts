import type { Hall, Level, Sector } from './hall.ts';

const stalls = { de: 'Parkett', en: 'Stalls' };
const circle = { de: 'Rang', en: 'Circle' };

const single = (level: Level): Hall => ({ levels: [level] });

/** Equal blocks side by side. */
const boxes = (from: number, to: number, count: number): Sector['blocks'] => {
  const step = (to - from) / count;
  return Array.from({ length: count }, (_, index) => [
    from + step * index + 0.3,
    from + step * (index + 1) - 0.3,
  ]);
};

const horseshoe = { radius: 11, bend: 15, stage: { width: 14, depth: 3, ahead: 15 } };

export const operaHouse: Hall = {
  levels: [
    {
      id: 'stalls',
      name: stalls,
      radius: 30,
      stage: { width: 16, depth: 4, ahead: 3 },
      sectors: [
        {
          name: stalls,
          rows: 'AAAAAABBBBBBCCCCCC',
          blocks: [
            [-10, -0.8],
            [0.8, 10],
          ],
        },
      ],
    },
    {
      ...horseshoe,
      id: 'circle1',
      name: { de: '1. Rang', en: 'Dress circle' },
      sectors: [
        { name: { de: '1. Rang', en: 'Dress circle' }, rows: 'ABB', blocks: [[-14, 14]] },
        {
          name: { de: 'Loge links', en: 'Box, left' },
          rows: 'BC',
          blocks: boxes(-32, -15, 5),
          rowTicketLabelType: 'BOX',
        },
        {
          name: { de: 'Loge rechts', en: 'Box, right' },
          rows: 'BC',
          blocks: boxes(15, 32, 5),
          rowTicketLabelType: 'BOX',
        },
      ],
    },
    {
      ...horseshoe,
      id: 'circle2',
      name: { de: '2. Rang', en: 'Upper circle' },
      sectors: [
        {
          name: { de: '2. Rang', en: 'Upper circle' },
          rows: 'CCDD',
          blocks: [
            [-32, -15],
            [-14, 14],
            [15, 32],
          ],
        },
      ],
    },
    {
      ...horseshoe,
      id: 'gallery',
      name: { de: 'Galerie', en: 'Gallery' },
      sectors: [
        {
          name: { de: 'Galerie', en: 'Gallery' },
          rows: 'DDEEE',
          blocks: [
            [-32, -15],
            [-14, 14],
            [15, 32],
          ],
        },
      ],
    },
  ],
};

export const concertHall = single({
  radius: 26,
  stage: { width: 18, depth: 4 },
  sectors: [
    {
      name: stalls,
      rows: 'AAAAABBBBBBCCCC',
      blocks: [
        [-13, -6],
        [-5, 5],
        [6, 13],
      ],
    },
    {
      name: { de: 'Balkon', en: 'Balcony' },
      rows: 'DDDEE',
      behind: 16.5,
      blocks: [
        [-13, -6],
        [-5, 5],
        [6, 13],
      ],
    },
  ],
});

export const playhouse = single({
  radius: 28,
  stage: { width: 14, depth: 4 },
  sectors: [
    {
      name: stalls,
      rows: 'AAAABBBBBBCCC',
      blocks: [
        [-10, -0.8],
        [0.8, 10],
      ],
    },
    {
      name: circle,
      rows: 'CDDD',
      behind: 14.5,
      blocks: [
        [-10, -0.8],
        [0.8, 10],
      ],
    },
  ],
});

export const boatyard = single({
  radius: 400,
  stage: { width: 22, depth: 5 },
  sectors: [
    {
      name: { de: 'Tribüne', en: 'Stand' },
      rows: 'AAAAABBBBBCCCCC',
      blocks: [
        [-12, -0.8],
        [0.8, 12],
      ],
    },
  ],
});

export const chamberHall: Hall = {
  ...single({
    radius: 30,
    stage: { width: 12, depth: 3 },
    sectors: [{ name: stalls, rows: 'AAABBBBCCCC', blocks: [[-8.6, 8.6]] }],
  }),
  keepsFree: 'EAST_WEST',
};

export const lakeStage = single({
  radius: 16,
  stage: { width: 16, depth: 4 },
  sectors: [
    {
      name: { de: 'Tribüne', en: 'Stand' },
      rows: 'AAAAABBBBBB.CCCCCCDDDDD',
      blocks: [
        [-13, -7.5],
        [-6.8, -0.5],
        [0.5, 6.8],
        [7.5, 13],
      ],
    },
  ],
});

export const studio = single({
  radius: 400,
  stage: { width: 10, depth: 3 },
  sectors: [{ name: { de: 'Saal', en: 'Room' }, rows: 'AAAAAAAAA', blocks: [[-5, 5]] }],
});

export const church = single({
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

export const arena: Hall = {
  isLayered: true,
  levels: [
    {
      radius: 20,
      stage: { width: 20, depth: 8 },
      sectors: [{ name: { de: 'A', en: 'A' }, rows: 'AAAAAAAAAA', blocks: [[-13, -7.5]] }],
    },
  ],
};
