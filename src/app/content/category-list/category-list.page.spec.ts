/*
 * Follows the page through its two requests, first the tile and then the list behind it, which the
 * tests answer by hand. The page is opened with only a route parameter, so it has to take its id
 * from there. Besides the normal course, the tests cover refreshing, empty lists, failures and the
 * ways to try again.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import type { QueryItem } from '@app/core/records';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { event, listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { CategoryListPage } from './category-list.page';

const category = tile(1, { queryUri: '/children' });

describe('CategoryListPage', () => {
  // Answers the request for the tile at once, with null as a failure. If the tile has a queryUri,
  // the request for its list is still open on return.
  function open(queryItem: QueryItem | null) {
    const { backOnline$ } = setUpContent({ params: { queryItemId: '1' } });
    const content = startContent();
    const page = show(CategoryListPage);
    content.answer('singleitem?queryItemId=1', queryItem);
    return { ...content, ...page, backOnline$ };
  }

  it('fetches its tile and what is behind it, and both again when the store has forgotten them', () => {
    const { store, answer, texts } = open(category);
    // The order of the answer is not the order shown: 12 before 11 comes out as 11, 12.
    answer('/children', listOf(tile(12), tile(11)));
    expect(texts('qz-content-item')).toEqual(['Tile 11', 'Tile 12']);

    // With the store emptied the page has to start over: the tile first, as the address of the
    // list comes from it.
    store.dispatch(QueryItemActions.resetToDefaultState());
    answer('singleitem', category);
    answer('/children', listOf(tile(13)));
    expect(texts('qz-content-item')).toEqual(['Tile 13']);
  });

  it('drops a tile that is gone when the list is pulled down', () => {
    const { answer, pull, texts } = open(category);
    answer('/children', listOf(tile(11), tile(12)));
    void pull();
    // Tile 11 is missing from the second answer and has to go. This rests on
    // resetQueryItemEntitiesList, which the page sends with its request.
    answer('/children', listOf(tile(12), tile(13)));
    expect(texts('qz-content-item')).toEqual(['Tile 12', 'Tile 13']);
  });

  it.each([
    { outcome: 'tiles', list: listOf(tile(12)) },
    { outcome: 'events', list: listOf(event(5)) },
    { outcome: 'a failure', list: null },
  ])('ends a refresh with $outcome', async ({ list }) => {
    const { answer, pull } = open(category);
    answer('/children', listOf(tile(11)));
    const complete = pull();
    // Yields once, so that a refresh which did not wait for its answer would have called complete
    // by now.
    await Promise.resolve();
    expect(complete).not.toHaveBeenCalled();
    answer('/children', list);
    await expect.poll(() => complete).toHaveBeenCalled();
  });

  it.each([
    { outcome: 'nothing', list: listOf() },
    { outcome: 'events', list: listOf(event(5)) },
  ])('has no tiles to show when $outcome lies behind it', async ({ list }) => {
    const { answer, all } = open(category);
    // An answer with events adds no tiles, yet it counts as an answer, so the page says empty and
    // not failed.
    answer('/children', list);
    await expect.poll(() => all('qz-empty-list-note')).toHaveLength(1);
  });

  it('waits for its own list while others arrive', async () => {
    const { store, answer, texts, fixture } = open(category);
    const queryResult = listOf(tile(21));
    // This answer belongs to tile 2. The page shows tile 1 and must neither stop waiting nor
    // report a failure.
    store.dispatch(QueryItemActions.fetchSubcategoriesSuccess({ queryItemId: 2, queryResult }));
    await fixture.whenStable();
    expect(texts('[role=alert]')).toEqual([]);
    answer('/children', listOf(tile(11)));
    expect(texts('qz-content-item')).toEqual(['Tile 11']);
  });

  it('asks for no list where the tile has none', async () => {
    // The tile has no queryUri, so the refresh ends without a request, and the page counts as
    // empty without an answer.
    const { waiting, pull, all } = open(tile(1));
    const complete = pull();
    await expect.poll(() => complete).toHaveBeenCalled();
    TestBed.tick();
    expect(waiting('')).toEqual([]);
    expect(all('qz-empty-list-note')).toHaveLength(1);
  });

  it('asks once for a failed tile when the network is back', () => {
    const { backOnline$, waiting } = open(null);
    // The first round still waits for the tile, which never came. The new one replaces it and
    // sends a single request.
    backOnline$.next();
    expect(waiting('singleitem')).toHaveLength(1);
  });

  it('offers another try when its tile or the list behind it has failed', async () => {
    const { answer, all, texts } = open(null);
    all('qz-content-state ion-button')[0].click();
    answer('singleitem', category);
    // The tile is there but its list is still on the way, so the page keeps loading.
    expect(all('ion-spinner')).toHaveLength(1);

    answer('/children', null);
    await expect.poll(() => texts('[role=alert]')).toEqual(['loading.failed-or-gone']);
    // This time the tile is in the store, so trying again asks for the list alone.
    all('qz-content-state ion-button')[0].click();
    answer('/children', listOf(tile(11)));
    expect(texts('qz-content-item')).toEqual(['Tile 11']);
  });
});
