/*
 * Drives the landing page with real mouse events and counts forward navigations and clicked
 * actions. It enters the page before the tile is answered, drags three times, then enters again
 * with the same tile.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { setUpContent, show, startContent, tile } from '@testing/content';
import { QueryItemLandingPage } from './query-item-landing.page';

describe('QueryItemLandingPage', () => {
  it('leads on with a long drag, once for each visit, and reports its tile once', async () => {
    const { navigateForward } = setUpContent({ params: { queryItemId: '5' } });
    const { store, actions, answer } = startContent();
    const { fixture, all } = show(QueryItemLandingPage);
    const queryItem = tile(5, { appRoute: 'categories/8' });
    const drag = async (distance: number) => {
      const [landing] = all('.landing');
      landing.dispatchEvent(new MouseEvent('mousedown', { clientY: 400 }));
      // A drag of 40 ends at 45 and stays below the page's threshold of 50; one of 60 passes it.
      for (const moved of [distance, distance + 5]) {
        document.dispatchEvent(new MouseEvent('mousemove', { clientY: 400 - moved }));
      }
      document.dispatchEvent(new MouseEvent('mouseup'));
      await fixture.whenStable();
      return navigateForward.mock.calls.length;
    };

    // The page may be there before its tile.
    fixture.componentInstance.ionViewDidEnter();
    answer('queryItemId=5', queryItem);
    // The third drag adds nothing, because the second has used up this visit.
    expect([await drag(40), await drag(60), await drag(60)]).toEqual([0, 1, 1]);
    expect(navigateForward.mock.lastCall?.[0]).toBe('/categories/8');

    // The tile arrives again under the same id, which must not count as another click.
    store.dispatch(QueryItemActions.fetchSuccess({ queryItems: [queryItem] }));
    fixture.componentInstance.ionViewDidEnter();
    TestBed.tick();
    expect(await drag(60)).toBe(2);
    expect(actions.filter(({ type }) => type === QueryItemActions.clicked.type)).toHaveLength(1);
  });
});
