/*
 * Follows the plan component through a first drawing, a change of seats, a change of drawing and a
 * change of level. The test plays the part of the store's effects: it answers svgInitialized with
 * setupSVGSuccess, which is what makes the component show its drawing.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { List } from 'immutable';
import { expect, it, vi } from 'vitest';
import type { SeatReservation } from '@app/core/records';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { SeatplanSvgComponent } from './seatplan-svg.component';

const svg = (name: string) => `<svg viewBox="0 0 9 9"><g id="zoomLayer"><text>${name}</text></g></svg>`;
const reservations = (...ids: string[]) => List(ids.map((externalId) => ({ externalId }) as SeatReservation));

it('fades one plan out before the next, and tells which seats have been chosen since', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const store = TestBed.inject<Store>(Store);
  const actions = recordActions();
  const fixture = TestBed.createComponent(SeatplanSvgComponent);
  const container = (fixture.nativeElement as HTMLElement).querySelector('div')!;
  // Counts how often a drawing asks for its seats, and answers at once.
  const setUp = vi.fn(() =>
    store.dispatch(
      SeatplanActions.setupSVGSuccess({
        eventId: 1,
        performanceId: '1',
        seatplanLevelOptions: { maxZoom: 8, dimensions: [9, 9] },
      }),
    ),
  );
  fixture.componentInstance.svgInitialized.subscribe(setUp);
  // Sets the inputs, then lets effects and pending microtasks run. The second tick brings the
  // class up to date with what happened in between.
  const show = async (inputs: {
    svg?: string;
    levelId?: number;
    seatReservations?: List<SeatReservation>;
  }) => {
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    TestBed.tick();
    await Promise.resolve();
    TestBed.tick();
    return [container.textContent, container.className, setUp.mock.calls.length];
  };

  expect(await show({ svg: svg('stalls'), seatReservations: reservations('a', 'b') })).toEqual([
    'stalls',
    'shown',
    1,
  ]);
  actions.length = 0;
  // Seat b is in both lists, so no action names it.
  await show({ seatReservations: reservations('b', 'c') });
  expect(actions).toEqual([
    SeatplanActions.unmarkOnSeatplan({ seat: { id: 'a' }, gapSeat: false }),
    SeatplanActions.markOnSeatplan({ seatReservations: [...reservations('c')] }),
  ]);

  // While the old drawing fades it is still in place, but without its class, and no new set-up has
  // been asked for.
  expect(await show({ svg: svg('circle') })).toEqual(['stalls', '', 1]);
  actions.length = 0;
  vi.advanceTimersByTime(200);
  expect(await show({ seatReservations: reservations() })).toEqual(['circle', 'shown', 2]);

  // Even an equal drawing is built anew as other elements, so it is set up a third time.
  await show({ levelId: 2 });
  vi.advanceTimersByTime(200);
  expect(await show({}), 'another level with the same drawing').toEqual(['circle', 'shown', 3]);
});
