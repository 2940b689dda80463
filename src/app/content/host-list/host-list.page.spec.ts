/*
 * Drives the host list through its three ways in: a tile id in the route, a tile handed over in
 * the navigation state, and neither, which makes it a tab. Each test opens the page, then answers
 * its waiting requests one by one, so the order of the answers is the order in which the page
 * asks. Between answers it checks cards, placeholders and messages.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { host, listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { HostListPage } from './host-list.page';

/**
 * The region in queryData tells two versions of the same tile apart: houses(4) and houses(4, 2)
 * share an id but ask for different hosts.
 */
const houses = (id: number, region = 1) =>
  tile(id, { actionType: 'HOSTACTION', queryUri: '/hostscache', queryData: { region } });

describe('HostListPage', () => {
  // The set-up comes before the start of the content, and both before the page is created. names
  // is a function so that it reads the cards as they are at the time of the call.
  function open(...setting: Parameters<typeof setUpContent>) {
    const ports = setUpContent(...setting);
    const content = startContent();
    const page = show(HostListPage);
    return { ...ports, ...content, ...page, names: () => page.texts('qz-host-item-large .caption') };
  }

  it("shows a row's hosts at once, and after a change of the region only those of the new one", () => {
    const { answer, changeRegion, names, texts } = open({
      params: { queryItemId: '4' },
      state: { item: houses(4), items: [host(1)], noSearchbar: true },
    });
    // Nothing has been answered yet, so this name can only come from the hosts handed over in the
    // state.
    expect(names()).toEqual(['Host 1']);
    answer('singleitem', houses(4));

    changeRegion(2);
    answer('singleitem', houses(4, 2));
    // The hosts of the old region must go as soon as the region changes, not when the new ones
    // arrive.
    expect(names()).toEqual([]);
    answer('/hostscache', listOf(host(2), host(3, false)));
    expect(names()).toEqual(['Host 2', 'Host 3']);
    expect(texts('.chip')).toEqual(['host-detail.sold-out']);
  });

  it('takes the tiles beside a card for no hosts, and loads its own when the network is back', () => {
    const { answer, all, names, backOnline$ } = open({
      params: { queryItemId: '4' },
      state: { item: houses(4), items: [houses(4), houses(5)] },
    });
    // The state holds tiles, not hosts, so the page must count as loading and show its ten
    // placeholders instead of an empty list.
    expect(all('qz-skeleton-host-item-large')).toHaveLength(10);
    answer('singleitem', null);
    expect(all('.grid > *')).toEqual([]);

    backOnline$.next();
    answer('singleitem', houses(4));
    answer('/hostscache', listOf(host(1)));
    expect(names()).toEqual(['Host 1']);
  });

  it('keeps a search result and its title through a change of the region', () => {
    // Without an id in the route the handed tile is used again after the change of region, so only
    // the hosts are requested, never the tile.
    const { answer, changeRegion, names, texts } = open({ state: { item: houses(4), fromSearch: true } });
    answer('/hostscache', listOf(host(1)));
    changeRegion(2);
    TestBed.tick();
    answer('/hostscache', listOf(host(2)));
    expect([texts('ion-title'), names()]).toEqual([['Tile 4'], ['Host 2']]);
  });

  it.each([
    { tiles: [houses(4)], rows: 0, cards: 1 },
    { tiles: [houses(4), houses(5)], rows: 2, cards: 0 },
  ])('shows $rows rows and $cards large cards as a tab', ({ tiles, rows, cards }) => {
    const { answer, waiting, all, names } = open();
    answer('groupId=4', listOf(...tiles));
    // Rows and grid may each have sent a request of their own, so every waiting one is answered.
    for (const request of waiting('/hostscache')) request.flush(listOf(host(1)));
    TestBed.tick();
    expect([all('qz-category-group').length, names().length]).toEqual([rows, cards]);
  });

  it('says as a tab that its group or its hosts have failed, and goes on when asked to', () => {
    const { answer, waiting, all, names, texts } = open();
    // Used for both kinds of failure: the message must be there, and after the click it must give
    // way to the placeholders.
    const tryAgain = () => {
      TestBed.tick();
      expect(texts('[role=alert]')).toEqual(['loading.failed']);
      all('qz-content-state ion-button')[0].click();
      TestBed.tick();
      expect(all('qz-skeleton-host-item-large')).toHaveLength(10);
    };
    // The first failure is that of the group, the second that of the hosts. The same button has to
    // repeat a different request each time.
    answer('groupId=4', null);
    tryAgain();
    answer('groupId=4', listOf(houses(4)));
    for (const request of waiting('/hostscache')) request.error(new ProgressEvent('offline'));
    tryAgain();
    answer('/hostscache', listOf(host(1)));
    expect(names()).toEqual(['Host 1']);
  });

  it('says that its group is empty', () => {
    const { answer, all, texts } = open();
    answer('groupId=4', listOf());
    expect([texts('qz-content-state'), all('qz-skeleton-host-item-large')]).toEqual([['loading.empty'], []]);
  });
});
