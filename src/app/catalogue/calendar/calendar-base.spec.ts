/*
 * Checks what CalendarBase asks for on its first load, through a bare subclass and the real
 * CalendarStore. The region comes from a mocked selector and the host from the route.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { EMPTY } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { provideTestApp } from '@testing/app';
import { ContentProvider } from '../content.provider';
import { CalendarBase } from './calendar-base';
import { CalendarStore } from './calendar.store';

/**
 * The base class is abstract and injects the store, so a concrete component has to provide both.
 */
@Component({ template: '', providers: [CalendarStore] })
class SeasonComponent extends CalendarBase {}

// Region 2 is selected in both cases, but a host empties the region list, and the route's '11'
// becomes the number 11.
it.each([
  { page: 'the season', params: {}, eventFilter: { hostId: undefined, regions: [2] } },
  { page: 'a host', params: { hostId: '11' }, eventFilter: { hostId: 11, regions: [] } },
])('$page is asked for with $eventFilter', async ({ params, eventFilter }) => {
  const fetch$ = vi.fn(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ selectors: [{ selector: RegionsSelectors.selectSessionRegionId, value: 2 }] }),
      provideMockActions(() => EMPTY),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap(params) } } },
      { provide: ContentProvider, useValue: { fetch$ } },
    ],
  });
  // The first load starts in an effect, not in the constructor itself, so the test waits for it.
  await TestBed.createComponent(SeasonComponent).whenStable();
  expect(fetch$).toHaveBeenCalledWith(
    expect.objectContaining({ eventFilter: expect.objectContaining(eventFilter) as unknown }),
  );
});
