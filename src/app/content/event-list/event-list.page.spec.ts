import { HttpTestingController } from '@angular/common/http/testing';
import { Component, CUSTOM_ELEMENTS_SCHEMA, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { EmptyListNoteComponent } from '@app/catalogue/empty-list-note/empty-list-note.component';
import { NetworkPort } from '@app/core/platform/network.port';
import type { EventItem, QueryItem } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { EventListPage } from './event-list.page';

@Component({ selector: 'qz-content-item', template: `{{ item().basicEventInfo.name }}` })
class CardStub {
  readonly item = input.required<EventItem>();
  readonly contentItemType = input();
  readonly customRoute = input();
  readonly overrideConfig = input();
  readonly categoryGroup = input();
  readonly qzClick = output();
}

const tile = {
  id: 7,
  title: 'Ballett',
  queryUri: '/events',
  queryData: { tagids: [53] },
} as unknown as QueryItem;

const event = (id: number, name: string, date?: string) =>
  ({ id, basicEventInfo: { id, name }, selectedPerformance: { id: `${id}01`, date } }) as EventItem;

const page = (...items: EventItem[]) => ({ items, resultsCount: items.length, totalCount: 50 });

describe('EventListPage', () => {
  const navController = { navigateForward: vi.fn(), navigateRoot: vi.fn() };
  const route = { snapshot: { paramMap: convertToParamMap({}) } };
  const backOnline$ = new Subject<void>();
  let http: HttpTestingController;

  beforeEach(() => {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: ActivatedRoute, useValue: route },
        { provide: NavController, useValue: navController },
        { provide: NetworkPort, useValue: { backOnline$ } },
        { provide: RouterService, useValue: { getPrefix: () => '../../' } },
      ],
    });
    TestBed.overrideComponent(EventListPage, {
      set: {
        imports: [CardStub, EmptyListNoteComponent, ContentStateComponent, SafeHtmlPipe, TranslatePipe],
        schemas: [CUSTOM_ELEMENTS_SCHEMA],
      },
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(Store).dispatch(CookiesActions.setCookies({ cookies: {} }));
  });

  function open(path: { queryItemId?: string }, state: object = {}, hostId?: number) {
    vi.spyOn(TestBed.inject(Router), 'currentNavigation').mockReturnValue({ extras: { state } } as never);
    route.snapshot.paramMap = convertToParamMap(path);
    const fixture = TestBed.createComponent(EventListPage);
    fixture.componentRef.setInput('hostId', hostId);
    fixture.detectChanges();
    return fixture;
  }

  const selectRegion = () =>
    TestBed.inject(Store).dispatch(
      RegionActions.hasBeenChanged({ selectedRegion: { id: 2, label: '' }, userChangedRegion: false }),
    );

  const answer = (path: string, body: object | null) => {
    const request = http.expectOne(({ url }) => url.endsWith(path));
    if (body) request.flush(body);
    else request.error(new ProgressEvent('offline'));
    return request.request.params;
  };

  const cards = ({ nativeElement }: { nativeElement: HTMLElement }) =>
    [...nativeElement.querySelectorAll('qz-content-item')].map(({ textContent }) => textContent);

  it('waits for the region, finds its content tile by the address and goes on where a failure stopped it', async () => {
    const fixture = open({ queryItemId: '7' });
    http.expectNone(() => true);

    selectRegion();
    answer('/queryitem/client/singleitem', tile);
    const query = answer('/events', page(event(1, 'Giselle'), event(2, 'Coppélia')));
    expect(query.get('queryItemId')).toBe('7');
    expect(query.getAll('tagids')).toEqual(['53']);
    await fixture.whenStable();
    expect(cards(fixture)).toEqual(['Giselle', 'Coppélia']);

    const list = fixture.nativeElement as HTMLElement;
    list.querySelector('ion-infinite-scroll')?.dispatchEvent(new CustomEvent('ionInfinite'));
    answer('/events', null);
    await fixture.whenStable();
    expect(cards(fixture)).toHaveLength(2);

    list.querySelector<HTMLElement>('qz-content-state ion-button')?.click();
    expect(answer('/events', page(event(3, 'Raymonda'))).get('offset')).toBe('2');
    await fixture.whenStable();
    expect(cards(fixture)).toEqual(['Giselle', 'Coppélia', 'Raymonda']);
  });

  it.each<{ what: string; state?: object; hostId?: number; clicks: number }>([
    { what: 'a content tile', clicks: 1 },
    { what: 'a host', hostId: 11, clicks: 0 },
    { what: 'a search result', state: { fromSearch: true }, clicks: 0 },
  ])('counts $clicks clicks on a tile for the list of $what', ({ state, hostId, clicks }) => {
    const actions = recordActions();
    selectRegion();
    open({}, { item: tile, ...state }, hostId);
    expect(actions.filter(({ type }) => type === QueryItemActions.clicked.type)).toHaveLength(clicks);
  });

  it('shows a list that the store holds without asking again', async () => {
    selectRegion();
    open({ queryItemId: '7' }, { item: tile });
    answer('/events', page(event(1, 'Giselle')));

    const again = open({ queryItemId: '7' }, { item: tile });
    await again.whenStable();

    expect(cards(again)).toEqual(['Giselle']);
    http.verify();
  });

  it.each([
    { what: 'content tile', hostId: undefined },
    { what: 'host', hostId: 11 },
  ])('begins the list of a $what anew once one of its evenings has begun', async ({ hostId }) => {
    vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2031-03-20T19:29:00Z') });
    const [exhibition, tonight, nextWeek] = [
      event(3, 'Costumes', '2026-03-20T09:00:00Z'),
      event(1, 'Giselle', '2031-03-20T19:30:00Z'),
      event(2, 'Raymonda', '2031-03-27T19:30:00Z'),
    ];
    selectRegion();
    open({}, { item: tile }, hostId);
    answer('/events', page(exhibition, nextWeek, tonight));
    open({}, { item: tile }, hostId);
    http.verify();

    vi.setSystemTime(Date.parse('2031-03-20T19:31:00Z'));
    const again = open({}, { item: tile }, hostId);
    answer('/events', page(nextWeek));
    await again.whenStable();
    expect(cards(again)).toEqual(['Raymonda']);
  });

  it('goes on from the day and with the query for which the feed has renewed it', () => {
    vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2031-03-20T12:00Z') });
    const store = TestBed.inject(Store);
    selectRegion();
    const list = open({}, { item: tile }).nativeElement as HTMLElement;
    answer('/events', page(event(1, 'Giselle'), event(2, 'Raymonda')));

    vi.setSystemTime(Date.parse('2031-03-27T12:00Z'));
    const queryItems = [{ ...tile, queryData: { tagids: [54] } }];
    store.dispatch(QueryItemActions.fetchSuccess({ queryItems }));
    store.dispatch(
      EventsActions.fetchByQueryItemIdSuccess({
        queryItemId: 7,
        eventsResult: page(event(2, 'Raymonda')),
        performancesAsEvents: false,
        resetQueryItemEntitiesList: true,
      }),
    );
    list.querySelector('ion-infinite-scroll')?.dispatchEvent(new CustomEvent('ionInfinite'));

    const query = answer('/events', page(event(3, 'Coppélia')));
    expect([query.get('tagids'), query.get('offset')]).toEqual(['54', '1']);
    expect(query.get('dateFrom')).toMatch(/^2031-03-27/);
  });

  it("goes on with a host's own events in a list that the store held", () => {
    selectRegion();
    open({}, { item: tile }, 11);
    answer('/events', page(event(1, 'Giselle')));

    const again = open({}, { item: tile }, 11).nativeElement as HTMLElement;
    again.querySelector('ion-infinite-scroll')?.dispatchEvent(new CustomEvent('ionInfinite'));

    const query = answer('/events', page(event(2, 'Coppélia')));
    expect([query.get('hostId'), query.get('offset')]).toEqual(['11', '1']);
  });

  it('says that a list is empty only after the answer', async () => {
    selectRegion();
    const fixture = open({ queryItemId: '7' }, { item: tile });
    expect((fixture.nativeElement as HTMLElement).querySelector('qz-empty-list-note')).toBeNull();

    answer('/events', page());
    await fixture.whenStable();

    expect((fixture.nativeElement as HTMLElement).querySelector('qz-empty-list-note')).not.toBeNull();
  });

  it.each([
    [0, '1 event-list.category-event'],
    [1, '1 event-list.category-event'],
    [2, '2 event-list.category-events'],
  ])('counts %i, of which one is listed, as "%s"', async (totalCount, text) => {
    selectRegion();
    const fixture = open({ queryItemId: '7' }, { item: tile });
    answer('/events', { ...page(event(1, 'Giselle')), totalCount });
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.count')?.innerText).toBe(text);
  });

  it('begins anew when the store has forgotten the list, as with another region', async () => {
    selectRegion();
    const fixture = open({ queryItemId: '7' }, { item: tile });
    answer('/events', page(event(1, 'Giselle')));

    TestBed.inject(Store).dispatch(QueryItemActions.resetToDefaultState());
    await waitFor(() => answer('/events', page(event(2, 'Coppélia'))));
    await fixture.whenStable();

    expect(cards(fixture)).toEqual(['Coppélia']);
  });

  it("goes on with the new region's query, once it has that", async () => {
    selectRegion();
    const fixture = open({ queryItemId: '7' }, { item: { ...tile, queryData: { region: 1 } } });
    answer('/events', page(event(1, 'Giselle')));

    TestBed.inject(Store).dispatch(QueryItemActions.resetToDefaultState());
    await fixture.whenStable();
    const outdated = http.expectOne(({ params }) => params.get('region') === '1');
    answer('/queryitem/client/singleitem', { ...tile, queryData: { region: 2 } });

    expect(outdated.cancelled).toBe(true);
    expect(answer('/events', page(event(2, 'Coppélia'))).get('region')).toBe('2');
  });

  it("asks for the new region's query again when the network is back", async () => {
    selectRegion();
    const fixture = open({ queryItemId: '7' }, { item: tile });
    answer('/events', page(event(1, 'Giselle')));

    TestBed.inject(Store).dispatch(QueryItemActions.resetToDefaultState());
    await fixture.whenStable();
    answer('/queryitem/client/singleitem', null);
    answer('/events', null);

    backOnline$.next();
    answer('/queryitem/client/singleitem', { ...tile, queryData: { region: 2 } });
    await waitFor(() => expect(answer('/events', page()).get('region')).toBe('2'));
  });

  it('keeps the lists of two searches apart', async () => {
    selectRegion();
    const ballets = open({}, { item: tile, fromSearch: true });
    answer('/events', page(event(1, 'Giselle')));
    const concerts = open({}, { item: { ...tile, id: 8 }, fromSearch: true });
    answer('/events', page(event(2, 'The Planets')));
    await ballets.whenStable();

    expect([cards(ballets), cards(concerts)]).toEqual([['Giselle'], ['The Planets']]);
  });

  it('lists what a search result stands for', async () => {
    selectRegion();
    const fixture = open({}, { item: tile, fromSearch: true });
    const query = answer('/events', page(event(1, 'Giselle')));
    await fixture.whenStable();

    expect(query.has('queryItemId')).toBe(false);
    expect(cards(fixture)).toEqual(['Giselle']);

    (fixture.nativeElement as HTMLElement)
      .querySelector('ion-infinite-scroll')
      ?.dispatchEvent(new CustomEvent('ionInfinite'));
    const next = answer('/events', page(event(1, 'Giselle'), event(2, 'Coppélia')));
    await fixture.whenStable();

    expect(next.get('offset')).toBe('1');
    expect(cards(fixture)).toEqual(['Giselle', 'Coppélia']);
  });

  it('leads home from a content tile that nobody knows, and says why', () => {
    const actions = recordActions();
    selectRegion();
    open({ queryItemId: '8' });
    answer('/queryitem/client/singleitem', null);

    expect(navController.navigateRoot).toHaveBeenCalledWith('app/home');
    expect(actions).toContainEqual(showToast('loading.failed-or-gone'));
  });

  it('tries again below other pages, since its tab keeps it, and leads nobody away from them', async () => {
    selectRegion();
    const fixture = open({ queryItemId: '8' });
    answer('/queryitem/client/singleitem', null);
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home/performances/1');
    await fixture.whenStable();

    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    answer('/queryitem/client/singleitem', null);
    expect(navController.navigateRoot).toHaveBeenCalledOnce();
  });

  it('offers another try to those who have been elsewhere when their tile failed', async () => {
    selectRegion();
    const fixture = open({ queryItemId: '8' });
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/calendar');
    answer('/queryitem/client/singleitem', null);
    expect(navController.navigateRoot).not.toHaveBeenCalled();

    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    answer('/queryitem/client/singleitem', tile);
    answer('/events', page(event(1, 'Giselle')));
    await fixture.whenStable();
    expect(cards(fixture)).toEqual(['Giselle']);
  });
});
