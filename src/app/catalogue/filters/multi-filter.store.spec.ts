/*
 * Runs the store against a fake back end whose answers each test gives by hand, which lets it look
 * at the state between request and answer. `createStore` sets the shared `backend`, so it has to
 * come first in a test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CalendarFilterCategory } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { MultiFilterStore } from './multi-filter.store';

const { Host, Promotion, EventName, Tag } = CalendarFilterCategory;
const API = 'https://api.example.test/rest';

let backend: HttpTestingController;

function createStore(filterCategories?: CalendarFilterCategory[]) {
  const pages = { calendarPage: { filterCategories } };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: {
          APP_CONFIG: { pages },
        },
      }),
      MultiFilterStore,
    ],
  });
  backend = TestBed.inject(HttpTestingController);
  return TestBed.inject(MultiFilterStore);
}

// Both a missing and an empty list leave the state undefined rather than an empty object.
it.each([[undefined], [[]]])('offers nothing where the edition names no category: %j', (categories) => {
  expect(createStore(categories).filterCategoryEntities()).toBeUndefined();
});

it('asks for the values of each category in its own way', () => {
  const store = createStore([Host, Promotion, EventName, Tag]);
  store.fetch({ filterCategories: [Promotion, EventName, Tag] });

  backend
    .expectOne(`${API}/promotion/taglabels?showInFilter=true`)
    .flush([{ tagLabel: 'U27' }, { tagLabel: '1+1' }, { tagLabel: 'U27' }]);
  // `expectOne` without a flush leaves the request open, which is why Tag still counts as fetching
  // below.
  backend.expectOne(`${API}/events/eventsbyname`);
  backend.expectOne(`${API}/tags?salesChannelKey=lk`);
  expect(store.filterCategoryEntities()).toMatchObject({
    [Promotion]: { list: [{ tagLabel: 'U27' }, { tagLabel: '1+1' }], loaded: true, fetching: false },
    [Tag]: { list: [], loaded: false, fetching: true },
  });
});

it('offers the hosts of all pages, and none before the last one is there', () => {
  const store = createStore([Host]);
  store.fetch({ filterCategories: [Host] });
  // A host that has moved on in the list meanwhile comes twice.
  for (const [index, page] of [[1, 2], [2, 3], [4]].entries()) {
    expect(store.filterCategoryEntities()?.[Host]).toMatchObject({ list: [], fetching: true });
    const items = page.map((id) => ({ id }));
    // Offsets 0, 2 and 4 are asked for in turn. Five items come in all, but host 2 is there twice,
    // so four remain.
    backend
      .expectOne(({ params }) => params.get('offset') === String(2 * index))
      .flush({ items, resultsCount: items.length, totalCount: 5 });
  }
  const list = [1, 2, 3, 4].map((id) => ({ id }));
  expect(store.filterCategoryEntities()?.[Host]).toMatchObject({ list, loaded: true, fetching: false });
});

it('fetches a category once more only after the answer, and keeps its values when that fails', () => {
  const store = createStore([Tag]);
  // `match` takes the requests it returns out of the queue, so each call yields those new since
  // the last.
  const tags = () => backend.match(({ url }) => url.endsWith('/tags'));
  const list = [{ id: 1, label: 'Oper' }];
  store.fetch({ filterCategories: [Tag] });
  store.fetch({ filterCategories: [Tag] });

  const [first, ...others] = tags();
  expect(others).toEqual([]);
  first.flush(list);
  // The second fetch waited for the first answer and starts once that is flushed. Its failure
  // resets `loaded` but leaves the list.
  tags()[0].flush(null, { status: 500, statusText: 'failed' });
  expect(store.filterCategoryEntities()?.[Tag]).toMatchObject({ list, loaded: false, fetching: false });

  // A failure must not end the stream behind `fetch`, or this call would send nothing.
  store.fetch({ filterCategories: [Tag] });
  expect(tags()).toHaveLength(1);
});
