/*
 * Drives the search page through its DOM and checks requests, rows, navigation and the actions
 * that follow. The search effects run for real against a fake HTTP backend, so a typical case
 * commits a text, answers the request it caused, waits until the fixture is stable and reads the
 * page. Navigation and the way back are stubs. Ionic's lifecycle hooks are called by hand where a
 * case needs them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, ofType, provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SearchEffects } from '@app/catalogue/search.effects';
import type { SearchResultItem } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { SearchActions } from '@app/store/search/search.actions';
import { SearchSelectors } from '@app/store/search/search.selectors';
import { provideTestApp } from '@testing/app';
import { SearchResultsComponent } from './search-results.component';
import { SearchPage } from './search.page';

const result = (id: number, appRoute: string, ...subLabels: string[]) =>
  ({ id, appRoute, subLabels }) as SearchResultItem;

describe('SearchPage', () => {
  const navigateForward = vi.fn();
  let http: HttpTestingController;
  let searchPage: SearchPage;
  let page: HTMLElement;
  let whenStable: () => Promise<unknown>;

  beforeEach(async () => {
    // The mock is shared by all cases, so calls from an earlier one could otherwise satisfy a
    // later expectation.
    navigateForward.mockReset();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: ActivatedRoute, useValue: {} },
        { provide: NavController, useValue: { navigateForward } },
        { provide: RouterService, useValue: { goBack: vi.fn() } },
        provideEffects(SearchEffects),
      ],
    });
    // With most imports gone, tags such as ion-searchbar are plain elements that the schema
    // tolerates, and their events are sent by hand. No IonSearchbar exists then, so
    // ionViewDidEnter can't be called here with an empty term: its required view child would
    // throw.
    TestBed.overrideComponent(SearchPage, {
      set: { imports: [SearchResultsComponent, TranslatePipe], schemas: [CUSTOM_ELEMENTS_SCHEMA] },
    });
    http = TestBed.inject(HttpTestingController);
    const fixture = TestBed.createComponent(SearchPage);
    searchPage = fixture.componentInstance;
    page = fixture.nativeElement as HTMLElement;
    whenStable = () => fixture.whenStable();
    await whenStable();
  });

  const commit = (value: string) =>
    page.querySelector('ion-searchbar')!.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));

  // Throws unless exactly one open request carries the term, and takes it out of the open ones. A
  // second call for the same term therefore proves that it was asked again.
  const request = (term: string) => http.expectOne(({ params }) => params.get('searchterm') === term);

  const rows = () => [...page.querySelectorAll<HTMLElement>('qz-search-result-item ion-item')];

  it('looks for three letters or more, and remembers what was opened', async () => {
    const news = page.querySelector('qz-result-count')!;
    commit('gi');
    commit('gis');
    // One of the two gets a row: "Nowhere" is left out, and the count is singular although the
    // answer says 2. The row lacks "Seeoper", as host names aren't switched on here.
    const results = [
      result(5, 'performances/3/4', 'Giselle', 'Ballett', 'Seeoper'),
      result(6, '', 'Nowhere'),
    ];
    request('gis').flush({ items: results, resultsCount: 2, totalCount: 2 });
    await whenStable();
    expect(rows().map(({ textContent }) => textContent.trim())).toEqual(['GiselleBallett']);
    expect(news.textContent).toContain('search.count.singular');

    rows()[0].click();
    commit('');
    await whenStable();

    expect(page.textContent).toContain('search.recently');
    expect(rows()).toHaveLength(1);
    expect([news.isConnected, news.textContent.trim()]).toEqual([true, '']);
  });

  // Three spaces are long enough but blank, "gi" is too short. Both must clear the old search, and
  // verify() shows that neither sent a request.
  it.each(['   ', 'gi'])('shows nothing of the search before for the text "%s"', async (text) => {
    commit('gis');
    request('gis').flush({ items: [], resultsCount: 0, totalCount: 0 });
    commit(text);
    await whenStable();
    http.verify();
    expect(page.textContent).toContain('search.recently');
  });

  it('tells an answer that is lost from an empty list, which may come without a body', async () => {
    commit('gis');
    request('gis').error(new ProgressEvent('offline'));
    await whenStable();
    expect(page.textContent).not.toContain('search.noresults');

    // The retry takes its term from the store, so a second request for "gis" is open afterwards.
    // Its null body has to end up as an empty list, not as a failure.
    page.querySelector<HTMLElement>('qz-content-state ion-button')!.click();
    request('gis').flush(null);
    await whenStable();
    expect(page.textContent).toContain('search.noresults');
  });

  it('keeps to its own term, whatever other tabs look for, and asks anew for a member', async () => {
    const answer = (term: string) => {
      const items = [result(5, 'performances/3/4', term)];
      request(term).flush({ items, resultsCount: 1, totalCount: 1 });
    };
    const names = () => rows().map(({ textContent }) => textContent.trim());
    searchPage.ionViewWillEnter();
    commit('tosca');
    answer('tosca');
    searchPage.ionViewWillLeave();

    // A second page on the same store, which still holds "tosca". Its own term is empty, so on
    // entering it clears the store and shows the recent items.
    const otherTab = TestBed.createComponent(SearchPage);
    otherTab.componentInstance.ionViewWillEnter();
    await otherTab.whenStable();
    expect((otherTab.nativeElement as HTMLElement).textContent).toContain('search.recently');
    const otherBar = otherTab.debugElement.query(By.css('ion-searchbar'));
    otherBar.triggerEventHandler('ionChange', { detail: { value: 'giselle' } });
    const late = request('giselle');
    otherTab.componentInstance.ionViewWillLeave();

    // This page's term is still "tosca" while the store has moved on to "giselle", so entering
    // starts the search again. That cancels the other tab's open request, whose answer can't
    // replace these results any more.
    searchPage.ionViewWillEnter();
    await whenStable();
    expect(late.cancelled).toBe(true);
    answer('tosca');
    await whenStable();
    expect(names()).toEqual(['tosca']);

    // The reset empties the store's search while the page keeps "tosca"; the two differ, so the
    // page asks again without any input.
    TestBed.inject(Store).dispatch(AuthActions.resetAfterAuth());
    await whenStable();
    expect(names()).toEqual([]);
    answer('tosca');
    await whenStable();
    expect(names()).toEqual(['tosca']);
  });

  // Without "found" no answer comes at all; 0 is an answer without hits.
  it.each<{ what: string; found?: number; opened?: boolean; times: number }>([
    { what: 'is given up before its answer', times: 1 },
    { what: 'has found nothing', found: 0, times: 1 },
    { what: 'has found nothing of interest', found: 1, times: 1 },
    { what: 'has led somewhere', found: 1, opened: true, times: 0 },
  ])('counts a search that $what as unsuccessful $times times', ({ found, opened, times }) => {
    const terms: string[] = [];
    const store = TestBed.inject<Store>(Store);
    // The term is read at the moment the action passes, which also pins the order: the page has to
    // report a search before it clears the term.
    TestBed.inject(Actions)
      .pipe(ofType(SearchActions.searchUnsuccessful))
      .subscribe(() => terms.push(store.selectSignal(SearchSelectors.selectSearchTerm)()));

    commit('gis');
    const items = found ? [result(5, 'performances/3/4', 'Giselle')] : [];
    if (found !== undefined) request('gis').flush({ items, resultsCount: found, totalCount: found });
    if (opened) searchPage.ionViewWillLeave();
    page.querySelector('qz-back-button')!.dispatchEvent(new CustomEvent('qzClick'));

    expect(terms).toEqual(Array(times).fill('gis'));
  });

  // "events" alone names a list, so the result travels along as navigation state; the other routes
  // are whole paths and pass none.
  it.each([
    { appRoute: 'performances/3/4', target: '../performances/3/4', isList: false },
    { appRoute: 'hostdetails/7', target: '../host/7', isList: false },
    { appRoute: '/hostdetails/7', target: '../host/7', isList: false },
    { appRoute: 'events', target: '../events', isList: true },
  ])('opens $appRoute inside the tab', async ({ appRoute, target, isList }) => {
    const item = result(5, appRoute, 'Giselle');
    commit('gis');
    request('gis').flush({ items: [item], resultsCount: 1, totalCount: 1 });
    await whenStable();

    rows()[0].click();

    const state = isList ? { state: { item, appRoute, fromSearch: true } } : {};
    expect(navigateForward).toHaveBeenCalledWith([target], { relativeTo: {}, ...state });
  });
});
