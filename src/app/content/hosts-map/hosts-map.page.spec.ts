import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Store } from '@ngrx/store';
import { Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { MapOptions } from '@app/core/config/saleschannel-config';
import { LocationService } from '@app/core/device/location.service';
import type { DrawnMap } from '@app/core/platform/map-library.port';
import { MapLibraryPort } from '@app/core/platform/map-library.port';
import { NetworkPort } from '@app/core/platform/network.port';
import type { Host, Region } from '@app/core/records';
import { defaultHostFilter } from '@app/core/records';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { initialRegionsState } from '@app/store/regions/regions.reducer';
import { provideTestApp, recordActions } from '@testing/app';
import { HostDetailPage } from '../host-detail/host-detail.page';
import { HostsMapPage } from './hosts-map.page';

/**
 * The markup in the name and the address is there on purpose: it must turn up as plain text. The
 * coordinates give this host a marker.
 */
const opera: Host = {
  id: 1,
  hostBasicInfo: { name: '<img src="x"> Oper', markerLabel: 'O', hasActiveEvents: true },
  hostDetails: { latitude: 47.5, longitude: 16.5, address: '<b>Kai</b> 1' },
};
/**
 * Has no details and so no coordinates, no marker label and no active events. It must be missing
 * on the map but present in the legend, and it opens as a modal.
 */
const attic: Host = { id: 2, hostBasicInfo: { name: 'Dachboden' } };
/**
 * Stands for the arrival of the whole list, after which the page must stop fetching.
 */
const hostsArrive = HostsActions.fetchSuccess({ hosts: [attic, opera], reset: true, fetchOther: false });
const startSession = CookiesActions.setCookies({ cookies: {} });

/**
 * The bounds run from 47 to 48 north and from 16 to 17 east; the positions in the tests are chosen
 * to fall inside or outside them.
 */
const options: MapOptions = {
  center: { lat: 47.4, lng: 16.4 },
  clusterImage: 'cluster.svg',
  restriction: { latLngBounds: { north: 48, south: 47, east: 17, west: 16 } },
};

describe('HostsMapPage', () => {
  const backOnline$ = new Subject<void>();
  const load = vi.fn<MapLibraryPort['load']>();
  const getCurrentPosition = vi.fn();
  const map = {
    setCenter: vi.fn(),
    showOwnPosition: vi.fn<DrawnMap['showOwnPosition']>(),
    showMarkers: vi.fn<DrawnMap['showMarkers']>(),
    openInfoWindow: vi.fn<DrawnMap['openInfoWindow']>(),
  };

  // The mocks are shared by all tests. Resetting them drops their calls and their implementations
  // alike, so load needs its usual answer again.
  beforeEach(() => {
    vi.resetAllMocks();
    load.mockResolvedValue(true);
  });

  // The default counts only when no argument is given: show() has map options, whereas show({})
  // has none.
  async function show({ mapOptions }: { mapOptions?: MapOptions } = { mapOptions: options }) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              mapOptions,
            },
          },
          state: { regions: { ...initialRegionsState, selectedRegion: { id: 1 } as Region } },
        }),
        provideRouter([]),
        { provide: MapLibraryPort, useValue: { load, draw: () => map } },
        { provide: LocationService, useValue: { getCurrentPosition } },
        { provide: NetworkPort, useValue: { backOnline$ } },
        { provide: RegionSelectionService, useValue: {} },
      ],
    });
    const store = TestBed.inject(Store);
    const fixture = TestBed.createComponent(HostsMapPage);
    const actions = recordActions();
    const element = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    return {
      store,
      actions,
      element,
      // Waits for the mocked position first, because the page changes its signals only after that
      // promise has settled. If no position was ever asked for, there is nothing to wait for.
      tap: async (selector: string) => {
        element.querySelector<HTMLElement>(selector)!.click();
        await getCurrentPosition.mock.results.at(-1)?.value;
        await fixture.whenStable();
      },
    };
  }

  it('fetches the hosts once there is a session, and again only while it lacks the whole list', async () => {
    const { store, actions } = await show();
    const fetches = () => actions.filter(({ type }) => type === HostsActions.fetch.type);
    expect(fetches()).toEqual([]);

    // Puts a single host into the store through a query item. That isn't the whole list, so the
    // page must still fetch when the session starts.
    const hostsResult = { items: [opera], resultsCount: 1, totalCount: 1 };
    store.dispatch(HostsActions.fetchByQueryItemIdSuccess({ queryItemId: 7, hostsResult }));
    store.dispatch(startSession);
    const queryOptions = { hostFilter: defaultHostFilter(), defaultUri: '/hostscache' };
    expect(fetches()).toEqual([HostsActions.fetch({ queryOptions })]);

    // A failed fetch leaves the list incomplete, so the return of the network triggers the second
    // one.
    store.dispatch(HostsActions.fetchError());
    backOnline$.next();
    expect(fetches()).toHaveLength(2);

    // Now the list is complete, and the same signal must leave the count at two.
    store.dispatch(hostsArrive);
    backOnline$.next();
    expect(fetches()).toHaveLength(2);
  });

  it('marks the hosts that have a place, and shows their texts as they are', async () => {
    const { store } = await show();
    store.dispatch(hostsArrive);
    // Two hosts arrived, but only the opera has coordinates.
    await expect.poll(() => [...(map.showMarkers.mock.lastCall?.[0].keys() ?? [])]).toEqual([opera.id]);

    const [, tapMarker] = map.showMarkers.mock.lastCall!;
    // Calls the handler that the page gave to the map, as a tap on the marker would.
    tapMarker(opera.id);
    await expect.poll(() => map.openInfoWindow).toHaveBeenCalledOnce();
    const [, content] = map.openInfoWindow.mock.lastCall!;
    // textContent would lack the tags if they had been parsed as HTML; here they are part of the
    // text, with the address directly after the name.
    expect(content.textContent).toContain('<img src="x"> Oper<b>Kai</b> 1');

    // The same marker once more: the window may have been closed in between, so it has to be
    // opened a second time.
    tapMarker(opera.id);
    await expect.poll(() => map.openInfoWindow).toHaveBeenCalledTimes(2);
  });

  it('follows the user within the bounds only, and says why it cannot', async () => {
    const { actions, tap } = await show();
    const locate = (answer: object) => {
      getCurrentPosition.mockResolvedValue(answer);
      return tap('.locate');
    };
    const pin = () => map.showOwnPosition.mock.lastCall?.[0]?.position;
    const here = { lat: 47.6, lng: 16.6 };

    // The first position lies inside the bounds and moves the map. The second, at 52.5 and 13.4,
    // lies outside and must change neither the centre nor the pin.
    await locate({ coords: { latitude: 47.6, longitude: 16.6 } });
    await locate({ coords: { latitude: 52.5, longitude: 13.4 } });
    // The first call is the configured centre from the start, so two calls mean that only one of
    // the two positions was followed.
    expect(map.setCenter.mock.calls).toEqual([[options.center], [here]]);
    expect(pin()).toEqual(here);

    // An answer with a code is a refusal. The old pin has to go, as the position is no longer
    // known.
    await locate({ code: 1 });
    expect(pin()).toBeUndefined();
    const message = 'location.errors.permissiondenied';
    expect(actions.at(-1)).toEqual(
      ToastActions.create({ options: { message, duration: 4000, position: 'top' } }),
    );
  });

  // The three cases reach two messages: missing options and a load that gives false both count as
  // not configured, while a rejected load counts as failed.
  it.each([
    ['map options', {}, () => Promise.resolve(true), 'map.not-configured.title'],
    ['a key', { mapOptions: options }, () => Promise.resolve(false), 'map.not-configured.title'],
    ['a network', { mapOptions: options }, () => Promise.reject(new Error()), 'map.failed.title'],
  ])('says why there is no map without %s, and the legend leads on', async (_case, config, loading, word) => {
    load.mockImplementation(loading);
    const { store, actions, element, tap } = await show(config);
    store.dispatch(hostsArrive);
    await expect.element(page.getByText(word)).toBeInTheDocument();

    await tap('.legend-toggle');
    const rows = [...element.querySelectorAll('qz-map-legend.open li')];
    // Each row is the marker's letter followed by the name. The attic has no label of its own and
    // gets the D of its name; the opera is listed first although it arrived second.
    expect(rows.map(({ textContent }) => textContent)).toEqual(['O<img src="x"> Oper', 'DDachboden']);

    // The attic has no active events, so the button must open the details in a modal instead of
    // the host's page.
    await tap('li:last-child ion-button');
    const componentProps = { hostId: attic.id, embedded: false, isModal: true };
    await expect
      .poll(() => actions.at(-1))
      .toEqual(ModalActions.create({ options: { component: HostDetailPage, componentProps } }));
  });
});
