/*
 * Checks the seat plans as the app receives them. The first test goes through the venues and looks
 * for broken drawings and for seats that are missing, doubled, outside the drawing or on top of
 * one another. The second compares the free seats of a quota with those of the regular sale, and
 * expects refusals for a guest and for a full evening.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Seat, Seatplan } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';
import { openApp } from '../testing/open-app.ts';

test('every house has a plan that the app can draw', async () => {
  const state = createState();
  const app = openApp(api(state));
  const { programme, venues } = state.season;
  for (const venue of venues.values()) {
    // One date is enough for each venue. Full ones are passed over, because their plan is refused.
    const date = programme.find(({ production, seats }) => production.venue === venue && seats !== 'FULL');
    if (!date || venue.freeSeating) continue;
    const read = (query = '') => app.read<Seatplan>('GET', `/seatplan/new/${date.id}${query}`);
    const { backgroundSVG, radius, seats = [], seatPlanLevelsByExternalIds } = await read();
    const outlines = [...backgroundSVG.matchAll(/<g[^>]*>(<path data-type="sectorFull".*?)<\/g>/g)].join('');
    const sectorIds = new Set([...outlines.matchAll(/data-sectionid="(\d+)"/g)].map(([, id]) => id));
    // The seats of a layered hall are fetched sector by sector. They are added to the same list,
    // so the checks below cover the whole house.
    if (venue.hall.isLayered) {
      for (const id of sectorIds) {
        const sector = await read(`?section=${id}&seatplanType=LAYERED`);
        assert.ok(sector.seats?.length, `nobody sits in ${id}`);
        seats.push(...sector.seats);
      }
    }
    assert.equal(new Set(seats.map(({ id }) => id)).size, seats.length);

    const levels = Object.values(seatPlanLevelsByExternalIds ?? {});
    // A house without levels is treated as a single one. Its externalId is undefined, which
    // matches seats that name no level.
    for (const level of levels.length ? levels : [{ backgroundSVG, externalId: undefined }]) {
      assert.doesNotMatch(level.backgroundSVG, /NaN|undefined/);
      assert.match(level.backgroundSVG, /<text data-stage="text"/);
      // Without a match the sizes become NaN, every comparison fails, and the test reports the
      // first seat.
      const size = /^<svg [^>]*viewBox="0 0 (\d+) (\d+)">/.exec(level.backgroundSVG) ?? [];
      const here = seats.filter((seat) => seat.seatplanLevelExternalId === level.externalId);
      assert.ok(here.length, `${venue.name} has an empty level`);
      here.forEach(({ id, posX, posY }, index) => {
        // Axis 0 is compared with the width and axis 1 with the height. The whole circle has to
        // fit, not just its centre.
        const isInside = [posX, posY].every(
          (at, axis) => at > radius && at < Number(size[axis + 1]) - radius,
        );
        assert.ok(isInside, `${id} is not in the drawing of ${venue.name}`);
        // Comparing with earlier seats only looks at each pair once. Two circles overlap if their
        // centres are less than two radii apart.
        const isCovered = here
          .slice(0, index)
          .some((other) => Math.hypot(other.posX - posX, other.posY - posY) < 2 * radius);
        assert.ok(!isCovered, `${id} lies on another seat of ${venue.name}`);
      });
    }
  }
});

test('members see the seats of their quota, and everybody else the other ones', async () => {
  const app = openApp();
  await app.start();
  const free = async (query: string) =>
    ((await app.read<Seatplan>('GET', `/seatplan/new/90101${query}`)).seats ?? [])
      .filter(({ status }: Seat) => status === 'FREE')
      .map(({ id }) => id);

  // Asked before signing in, since the demo member may see this quota.
  assert.equal(await app.refusal('GET', '/seatplan/new/90101?quotaId=72'), 'ACCESS_DENIED');
  await app.send('POST', '/login', demoLogin);
  const [members, regular] = [await free('?quotaId=72'), await free('')];
  // Two empty lists would have no seat in common either, so both must contain something for the
  // next check to mean anything.
  assert.ok(members.length && regular.length);
  assert.deepEqual(
    members.filter((id) => regular.includes(id)),
    [],
  );
  assert.equal(await app.refusal('GET', '/seatplan/new/90103'), 'SEATPLANFULL');
});
