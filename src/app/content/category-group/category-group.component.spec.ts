/*
 * Checks the row of cards against a real store whose requests the tests answer by hand. Each test
 * starts with showRow, looks at the placeholders if it needs to, then fills the list and looks at
 * what is drawn. Some expectations poll, others read the page right after the answer.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import type { QueryItem } from '@app/core/records';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { event, host, listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { CategoryGroupComponent } from './category-group.component';

describe('CategoryGroupComponent', () => {
  // Dispatches the fetch itself, since the component only selects from the store. The request is
  // left open, so the row starts with placeholders until fill answers the same queryUri. Filling
  // with null makes the request fail.
  function showRow(actionType: QueryItem['actionType'], queryUri: string) {
    const { navigateForward } = setUpContent();
    const { store, answer } = startContent();
    const categoryGroup = tile(1, { actionType, queryUri, appRoute: 'list' });
    store.dispatch(QueryItemActions.fetchSubcategories({ queryItemId: 1, queryUri }));
    const row = show(CategoryGroupComponent, { categoryGroup });
    return { ...row, categoryGroup, navigateForward, fill: (list: object | null) => answer(queryUri, list) };
  }

  it.each([
    { actionType: 'EVENTACTION', queryUri: '/events', entry: event(5), name: 'Event 5' },
    { actionType: 'HOSTACTION', queryUri: '/hostscache', entry: host(5), name: 'Host 5' },
    { actionType: 'QUERYITEMACTION', queryUri: '/queryitem/client', entry: tile(5), name: 'Tile 5' },
  ] as const)(
    'is as high for $name as for its placeholders',
    async ({ actionType, queryUri, entry, name }) => {
      const { element, all, fill, texts } = showRow(actionType, queryUri);
      // Has to be measured before fill, while the placeholders are still drawn.
      const height = element.offsetHeight;
      expect(all('qz-content-item')).toHaveLength(4);

      fill(listOf(entry));
      await expect.poll(() => texts('qz-content-item')).toEqual([expect.stringContaining(name)]);
      expect(element.offsetHeight).toBe(height);
    },
  );

  it('leaves out hosts without events, but hands them on with the header', async () => {
    const { all, fill, texts, categoryGroup, navigateForward } = showRow('HOSTACTION', '/hostscache');
    const items = [host(5, false), host(6)];
    fill(listOf(...items));
    // Host 5 is made without events and gets no card, though it is in the answer.
    await expect.poll(() => texts('qz-content-item')).toEqual(['Host 6']);

    // The heading hands on both hosts, the undrawn one included. The first card is Host 6, hence
    // items[1] below.
    all('h2 button')[0].click();
    all('qz-content-item button')[0].click();
    expect(navigateForward.mock.calls).toMatchObject([
      [['../../list', 1], { state: { item: categoryGroup, items, noSearchbar: true } }],
      [['../../', 'host', 6], { state: { host: items[1], route: 'events' } }],
    ]);
  });

  it.each(['EVENTACTION', 'HOSTACTION', 'QUERYITEMACTION'] as const)(
    'is there for a list of %s until that turns out to be empty',
    (actionType) => {
      const { all, fill } = showRow(actionType, '/list');
      expect(all('section')).toHaveLength(1);
      // Only an answer with no entries removes the section; before it, the row has to be there for
      // all three action types.
      fill({ items: [], resultsCount: 0, totalCount: 0 });
      expect(all('section')).toEqual([]);
    },
  );

  it('waits on when its list could not be had', () => {
    const { all, fill } = showRow('EVENTACTION', '/events');
    // A failure is not an empty list, so the four placeholders stay.
    fill(null);
    expect(all('qz-content-item')).toHaveLength(4);
  });

  it('counts the events of all pages, and draws the far ones once it is swiped', () => {
    const { all, fill, texts } = showRow('EVENTACTION', '/events');
    fill(listOf(...Array.from({ length: 40 }, (_, index) => event(index + 1))));
    // 50 is expected although 40 events were delivered, so the count cannot be the number of
    // entries at hand.
    expect(texts('.count')).toEqual(['50']);
    // The limit is the screen's longer side divided by 160, rounded up, plus one: 1280 pixels give
    // 8 + 1 = 9 cards. Up to 6080 pixels it stays below 40.
    expect(all('qz-content-item').length).toBeLessThan(40);

    // The scroll lifts the limit to Infinity, and the tick renders that before the cards are
    // counted.
    all('.entries')[0].dispatchEvent(new Event('scroll'));
    TestBed.tick();
    expect(all('qz-content-item')).toHaveLength(40);
  });

  it('counts what it has where the back end counts less', () => {
    const { fill, texts } = showRow('EVENTACTION', '/events');
    // Two events against a total of 1: the larger number is shown.
    fill({ ...listOf(event(1), event(2)), totalCount: 1 });
    expect(texts('.count')).toEqual(['2']);
  });
});
