/*
 * Drives the bar in a browser page, from click to emitted event. `show` creates the component and
 * collects its events in `chosen`; the other helpers click, wait for elements and answer the tag
 * requests, and they need the `bar` that `show` sets. Requests for hosts and promotions stay
 * unanswered.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { page } from 'vitest/browser';
import type { EventFilter } from '@app/core/records';
import { CalendarFilterCategory } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import type { SetFiltersEvent } from '../set-filters-event';
import { MultiFilterComponent } from './multi-filter.component';

const { Host, Promotion, Tag } = CalendarFilterCategory;
/**
 * With no active category the buttons are, by index: 0 for all categories, then Host, Promotion
 * and Tag.
 */
const filterCategories = [Host, Promotion, Tag];
const TAGS = [
  { id: 1, label: 'Oper' },
  { id: 2, label: 'Ballett' },
];

describe('MultiFilterComponent', () => {
  let bar: ComponentFixture<MultiFilterComponent>;
  let backend: HttpTestingController;
  let chosen: SetFiltersEvent[];

  const show = async (eventFilter: Partial<EventFilter>, embedded = false) => {
    bar = TestBed.createComponent(MultiFilterComponent);
    bar.componentRef.setInput('filterCategories', filterCategories);
    bar.componentRef.setInput('eventFilter', { offset: 0, limit: 1000, ...eventFilter });
    bar.componentRef.setInput('embedded', embedded);
    // Attached to the document, since the filter is looked up there and visibility needs a
    // rendered element.
    document.body.append(bar.nativeElement as HTMLElement);
    chosen = [];
    bar.componentInstance.setFilters.subscribe((event) => chosen.push(event));
    await bar.whenStable();
  };
  const buttons = () => [
    ...(bar.nativeElement as HTMLElement).querySelectorAll<HTMLElement>('.bar ion-button'),
  ];
  const answerTags = async (tags: typeof TAGS | null) => {
    const [request] = await waitUntil(() => {
      const requests = backend.match(({ url }) => url.endsWith('/tags'));
      // An empty array is truthy, so it is turned into undefined to keep waiting.
      return requests.length ? requests : undefined;
    });
    // Null stands for a failed request.
    request.flush(tags, tags ? undefined : { status: 500, statusText: 'failed' });
    await bar.whenStable();
  };
  // Null while no filter is shown, despite the `!`; the tests wait for that to know that the modal
  // has closed.
  const filter = () => document.querySelector<HTMLElement>('qz-filter')!;
  // Takes a finder instead of an element, because the element may appear only once the modal has
  // opened.
  const click = async (find: () => HTMLElement | null | undefined) => {
    (await waitUntil(find)).click();
    await bar.whenStable();
  };
  const box = (label: string) => () =>
    [...document.querySelectorAll('qz-filter label')]
      .find(({ textContent }) => textContent.trim() === label)
      ?.querySelector('input');

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              pages: { calendarPage: { filterCategories } },
            },
          },
        }),
      ],
    });
    backend = TestBed.inject(HttpTestingController);
  });

  it('puts the active categories first', async () => {
    // Tag moves ahead while Host and Promotion keep their order; an empty `hostIds` does not count
    // as active.
    await show({ hostIds: [], tagIds: [2] });
    expect(buttons().map(({ textContent }) => textContent.trim().split('.').pop())).toEqual([
      '',
      Tag,
      Host,
      Promotion,
    ]);
    expect(buttons()[1].classList).toContain('filter-active');
    const name = `event-filter.category.${Tag}, event-filter.active`;
    await expect.element(page.getByRole('button', { name })).toBeVisible();
  });

  it('opens one category, keeps a tick while its values arrive anew, and closes with the choice', async () => {
    await show({});
    await click(() => buttons()[3]);
    await answerTags(TAGS);
    await click(() => document.querySelector<HTMLElement>('qz-filter qz-close-button'));
    await waitUntil(() => !filter());

    // On this second opening the values from the first are offered at once, so Ballett can be
    // ticked before the new answer brings Konzert.
    await click(() => buttons()[3]);
    await click(box('Ballett'));
    await answerTags([...TAGS, { id: 3, label: 'Konzert' }]);
    expect(box('Konzert')()?.checked).toBe(false);
    expect(box('Ballett')()?.checked).toBe(true);

    await click(() => filter().querySelector<HTMLElement>('qz-footer ion-button'));
    // The tick on id 2 is all that goes out; categories without a tick are left out of the filter.
    expect(chosen).toEqual([{ filter: { tagIds: [2] } }]);
    await waitUntil(() => !filter());
  });

  it('offers another attempt at what could not be loaded', async () => {
    // Embedded, the component fetches on its own, without a click.
    await show({}, true);
    await answerTags(null);
    await click(() => filter().querySelector<HTMLElement>('qz-content-state ion-button'));
    await answerTags(TAGS);
    expect(box('Oper')()).toBeTruthy();
  });

  // Button 1 is Tag, moved ahead by its active filter, and resets just its own attribute; button 0
  // opens all categories and names none.
  it.each([
    ['one category', { tagIds: [2] }, 1, { reset: true, backendFilterAttribute: 'tagIds' }],
    ['all of them', { tagIds: [2] }, 0, { reset: true }],
  ])('resets %s', async (_, eventFilter, button, filterResetOptions) => {
    await show(eventFilter);
    await click(() => buttons()[button]);
    await click(() => filter()?.querySelector<HTMLElement>('.title ion-button'));
    expect(chosen).toEqual([{ filter: {}, filterResetOptions }]);
  });
});
