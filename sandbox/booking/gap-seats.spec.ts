/*
 * Checks how the seat plan's browser script places a party in a row. The script is run in a
 * context of its own, where it leaves its functions on a window object that the test hands in.
 * Each case draws a row as text, turns it into seats, and draws the answer back into the same
 * text, so that a failure can be read at a glance.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';
import { runInNewContext } from 'node:vm';
import type { Seat } from '../../src/app/core/records/index.ts';

interface Algorithms {
  calculateSeats(
    request: { trueExternalId: string; numberOfSeats: number; seats: Partial<Seat>[] },
    sides?: string,
  ): { seats: { seat: Seat; gapSeat: boolean }[]; errorMessage?: string };
}

/**
 * The script shares this very object, so what it sets on window can be read here afterwards.
 */
const window = {} as { SeatplanAlgorithms: Algorithms };
runInNewContext(readFileSync(new URL('../www/seatplan/algorithms.js', import.meta.url), 'utf8'), { window });

test('a party sits around the chosen seat and keeps its distance', () => {
  // A row in letters: free, taken, and a gangway. The party is drawn as P, the seats that stay free as -.
  const cases: [row: string, chosen: number, size: number, sides: string, party: string][] = [
    ['fffffff', 3, 1, 'EAST_WEST', 'ff-P-ff'],
    ['fffffff', 3, 3, 'EAST_WEST', 'f-PPP-f'],
    ['fffffff', 3, 2, 'EAST', 'ffPP-ff'],
    ['fffffff', 3, 2, 'WEST', 'f-PPfff'],
    ['fffffff', 0, 2, 'EAST_WEST', 'PP-ffff'],
    ['fffffff', 6, 7, 'EAST_WEST', 'PPPPPPP'],
    ['ftfffft', 5, 2, 'EAST_WEST', ''],
    ['ftfffft', 4, 2, 'EAST_WEST', 'ft-PP-t'],
    ['fff fff', 2, 2, 'EAST_WEST', '-PP fff'],
    ['fff fff', 4, 4, 'EAST', ''],
    ['fftffff', 1, 3, 'WEST', ''],
  ];
  for (const [row, chosen, numberOfSeats, sides, party] of cases) {
    // A seat's id is its place in the text. A gangway makes no seat but still takes up its 20
    // units, so in 'fff fff' the neighbours 2 and 4 lie at 40 and 80.
    const seats = [...row].flatMap((letter, place) =>
      letter === ' '
        ? []
        : {
            trueExternalId: String(place),
            sectorId: 1,
            row: '1',
            posX: place * 20,
            posY: 0,
            status: letter === 'f' ? ('FREE' as const) : ('OCCUPIED' as const),
          },
    );
    // reverse() turns the array itself around, so seats[0] is by then the last seat of the row.
    // Its copy in row 2 has the same id and position.
    const answer = window.SeatplanAlgorithms.calculateSeats(
      // Other rows don't matter, nor does the order.
      {
        trueExternalId: String(chosen),
        numberOfSeats,
        seats: [...seats.reverse(), { ...seats[0], row: '2' }],
      },
      sides,
    );
    const drawn = [...row];
    for (const { seat, gapSeat } of answer.seats) drawn[Number(seat.trueExternalId)] = gapSeat ? '-' : 'P';
    // An empty party means that the script must find no place, and then it has to name the error
    // too.
    assert.equal(
      answer.seats.length ? drawn.join('') : '',
      party,
      `${row} ${chosen} ${numberOfSeats} ${sides}`,
    );
    assert.equal(
      answer.errorMessage,
      party ? undefined : 'seatplan.algorithms.error.notenoughspace',
      `${row} ${chosen}`,
    );
  }
});
