import { HttpTestingController } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { NEVER, of, Subject } from 'rxjs';
import { vi } from 'vitest';
import { DrawingQueue } from '@app/content/drawing-queue';
import { QueryItemEffects } from '@app/content/query-items.effects';
import type { AppConfig, DynamicContentPageConfig } from '@app/core/config/saleschannel-config';
import { ModalController } from '@app/core/overlays/modal-controller';
import { NetworkPort } from '@app/core/platform/network.port';
import type { AppearanceInApp, EventItem, Host, QueryItem } from '@app/core/records';
import { QueryItemDisplayType } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { initialRegionsState } from '@app/store/regions/regions.reducer';
import { provideTestApp, recordActions } from './app';

export const tile = (id: number, fields: Partial<QueryItem> = {}, look?: AppearanceInApp): QueryItem => ({
  id,
  uri: '/queryitem/client',
  actionType: 'QUERYITEMACTION',
  title: `Tile ${id}`,
  priority: 1000 - id,
  appearanceInApp: look,
  ...fields,
});

export const host = (id: number, hasActiveEvents = true): Host => ({
  id,
  hostBasicInfo: { name: `Host ${id}`, hasActiveEvents },
});

export const event = (id: number, date = 1) =>
  ({
    id,
    basicEventInfo: { id, name: `Event ${id}` },
    selectedPerformance: { id: `${id}0${date}`, date: `2030-05-0${date}T19:00:00Z` },
  }) as EventItem;

export const listOf = <Item>(...items: Item[]) => ({ items, resultsCount: items.length, totalCount: 50 });

interface Setting {
  edition?: Partial<AppConfig>;
  contentPage?: DynamicContentPageConfig;
  params?: Record<string, string>;
  state?: object;
}

/** The store with the effects for tiles, in a session for region 1, on a page two levels deep in its tab. */
export function setUpContent({ edition, contentPage, params = {}, state }: Setting = {}) {
  const navigateForward = vi.fn();
  const backOnline$ = new Subject<void>();
  const paramMap = convertToParamMap(params);
  const navigation = signal({ extras: { state } });
  const dynamicContentPage: DynamicContentPageConfig = {
    styles: { groupHeaderDisplayType: 'TOP' },
    legacyQueryItemFallback: 'TEXTOVER',
    contentItems: {
      event: { name: 'EventItemTextInside', width: 220, height: 372 },
      host: { name: 'HostItemTextInside', width: 260, height: 240 },
      queryItem: Object.fromEntries(
        Object.values(QueryItemDisplayType).map((name) => [name, { name, width: 260, height: 235 }]),
      ),
    },
    ...contentPage,
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: {
          APP_CONFIG: {
            queryItemGroups: { home: 2, hosts: 4, community: 7 },
            pages: { dynamicContentPage },
            ...edition,
          },
        },
        state: { regions: { ...initialRegionsState, selectedRegion: { id: 1, label: '' } } },
        effects: [QueryItemEffects],
      }),
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap }, paramMap: of(paramMap) } },
      {
        provide: Router,
        useValue: { events: NEVER, currentNavigation: navigation, lastSuccessfulNavigation: navigation },
      },
      { provide: NavController, useValue: { navigateForward } },
      { provide: RouterService, useValue: { getPrefix: () => '../../' } },
      { provide: NetworkPort, useValue: { backOnline$ } },
      { provide: DrawingQueue, useValue: { turn$: of(undefined) } },
      { provide: ModalController, useValue: {} },
      { provide: RegionSelectionService, useValue: {} },
    ],
  });
  return { navigateForward, backOnline$ };
}

/** Begins the session. Until then a spec can still provide more. */
export function startContent() {
  const store = TestBed.inject<Store>(Store);
  const http = TestBed.inject(HttpTestingController);
  store.dispatch(CookiesActions.setCookies({ cookies: {} }));
  const actions = recordActions();

  /** The requests that still wait for an answer, of those whose address holds this text. */
  const waiting = (address: string) =>
    http.match(({ urlWithParams }) => urlWithParams.includes(address)).filter(({ cancelled }) => !cancelled);

  return {
    store,
    actions,
    waiting,
    /** Answers the one request that waits; null stands for a lost network. */
    answer: (address: string, body: object | null) => {
      const requests = waiting(address);
      if (requests.length !== 1) throw new Error(`${requests.length} requests wait for ${address}.`);
      if (body) requests[0].flush(body);
      else requests[0].error(new ProgressEvent('offline'));
      TestBed.tick();
    },
    changeRegion: (id: number) =>
      store.dispatch(
        RegionActions.hasBeenChanged({ selectedRegion: { id, label: '' }, userChangedRegion: true }),
      ),
  };
}

export function show<T>(component: Type<T>, inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  TestBed.tick();
  const element = fixture.nativeElement as HTMLElement;
  const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
  return {
    fixture,
    element,
    all,
    texts: (selector: string) => all(selector).map(({ textContent }) => textContent.trim()),
    /** Pulls the page down to refresh it, and returns a spy on the call by which the page ends that. */
    pull: () => {
      const refresher = element.querySelector('ion-refresher')!;
      const complete = vi.spyOn(refresher, 'complete').mockClear().mockResolvedValue();
      refresher.dispatchEvent(new CustomEvent('ionRefresh'));
      return complete;
    },
  };
}
