/*
 * Checks how the list page gets its tile and packages, with requests answered by hand. `open` puts
 * the `known` packages into the store before the page is shown and can pass the tile along as
 * navigation state. A page given both has nothing to ask for, while one without the tile has to
 * fetch that first.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import type { Package, QueryItem } from '@app/core/records';
import { PackageActions } from '@app/store/package/package.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { setUpContent, show, startContent, tile } from '@testing/content';
import { PackageListPage } from './package-list.page';

/**
 * The tag turns up in the request for packages, which lets the tests tell the old query (5) from
 * the one after a reset (6).
 */
const subscriptions = tile(174, { queryData: { includeEvents: true, tag: 5 } });
const pkg = (id: number, fields: Partial<Package> = {}): Package => ({
  id,
  title: `Package ${id}`,
  type: 'FIX',
  status: 'AVAILABLE',
  priceRuleGroups: [],
  packageItems: [],
  ...fields,
});

describe('PackageListPage', () => {
  function open({ item, known = [] }: { item?: QueryItem; known?: Package[] } = {}) {
    const { navigateForward } = setUpContent({ params: { queryItemId: '174' }, state: { item } });
    const content = startContent();
    // With the default empty list the page still sends its request, since it goes by the number of
    // packages.
    content.store.dispatch(PackageActions.fetchSuccess({ packages: known, queryItemId: 174 }));
    return { ...content, ...show(PackageListPage), navigateForward };
  }

  it('asks for the packages of its tile, and leads to them', () => {
    const { actions, answer, all, texts, waiting, navigateForward } = open({ item: subscriptions });
    expect(texts('ion-title')).toEqual(['Tile 174']);
    expect(actions).toContainEqual(QueryItemActions.clicked({ queryItem: subscriptions }));
    // The tile came with the navigation, so it isn't fetched.
    expect(waiting('singleitem')).toEqual([]);

    answer('tag=5', [pkg(11), pkg(17, { status: 'UNAVAILABLE' })]);
    expect(texts('strong')).toEqual(['Package 11', 'Package 17']);
    expect(texts('qz-package-large:last-child .badge')).toEqual(['package.info.button.footer.sold-out']);
    expect(all('.badge')).toHaveLength(1);
    all('qz-package-large button')[0].click();
    expect(navigateForward.mock.lastCall?.[0]).toEqual(['../../', 'package', 11]);
  });

  it('keeps what it has until the user pulls it down', async () => {
    const { answer, texts, pull, waiting } = open({ item: subscriptions, known: [pkg(11)] });
    expect(waiting('')).toEqual([]);

    // The first pull fails and must leave the old list in place; the second brings a new one that
    // replaces it.
    for (const { list, shown } of [
      { list: null, shown: ['Package 11'] },
      { list: [pkg(12)], shown: ['Package 12'] },
    ]) {
      const complete = pull();
      // The refresher has to stay open until the answer is there.
      expect(complete).not.toHaveBeenCalled();
      answer('/package', list);
      await expect.poll(() => complete).toHaveBeenCalled();
      expect(texts('strong')).toEqual(shown);
    }
  });

  it('asks anew when another region may have other packages, and counts the tap on its tile once', async () => {
    const { store, actions, answer, texts } = open({ item: subscriptions, known: [pkg(11)] });
    // The reset drops the tile along with its packages, so the tile is asked for first and its new
    // query then leads to the packages.
    store.dispatch(QueryItemActions.resetToDefaultState());
    answer('singleitem?queryItemId=174', { ...subscriptions, queryData: { tag: 6 } });
    await expect.poll(() => texts('ion-title')).toEqual(['Tile 174']);
    answer('tag=6', [pkg(12)]);
    expect(texts('strong')).toEqual(['Package 12']);
    // The page has had two tiles by now, one from the navigation and one fetched, but only the
    // first counts as a tap.
    expect(actions.filter(({ type }) => type === QueryItemActions.clicked.type)).toHaveLength(1);
  });

  it('shows no packages of the region before, however late they come', async () => {
    const { store, answer, texts, waiting } = open({ item: subscriptions });
    // Held back so that it can be answered after the request for the new region.
    const [late] = waiting('tag=5');
    store.dispatch(QueryItemActions.resetToDefaultState());
    answer('singleitem?queryItemId=174', { ...subscriptions, queryData: { tag: 6 } });
    await expect.poll(() => texts('ion-title')).toEqual(['Tile 174']);
    answer('tag=6', [pkg(12)]);
    // Flushing a cancelled request would throw. Cancelled or answered late, Package 11 must not
    // appear.
    if (!late.cancelled) late.flush([pkg(11)]);
    TestBed.tick();
    expect(texts('strong')).toEqual(['Package 12']);
  });

  it('offers another try when its tile or the packages behind it have failed', async () => {
    const { answer, all, texts, waiting } = open();
    const retry = async () => {
      await expect.poll(() => texts('[role=alert]')).toEqual(['loading.failed-or-gone']);
      all('qz-content-state ion-button')[0].click();
    };
    answer('singleitem?queryItemId=174', null);
    await retry();
    answer('singleitem?queryItemId=174', subscriptions);
    await expect.poll(() => texts('ion-title')).toEqual(['Tile 174']);
    answer('/package', null);
    await retry();
    // The tile from the try before is kept, so this one asks for the packages alone.
    expect(waiting('singleitem')).toEqual([]);
    // An empty list is a valid answer, so the page reports a status and not an alert.
    answer('/package', []);
    await expect.poll(() => texts('[role=status]')).toEqual(['loading.empty']);
  });
});
