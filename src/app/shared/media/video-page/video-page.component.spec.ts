/*
 * Opens the video page for query item 7 with a test store and stubs for alerts and navigation. The
 * tests play the part of Ionic and of the back end: they call the lifecycle hooks by hand and
 * dispatch the answers to the page's request. What the page does then shows in the address of its
 * iframe, in the number of alerts and in the calls to `pop`.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { OrderedMap } from 'immutable';
import { describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectAlertController } from '@app/core/overlays/overlay-controllers';
import type { QueryItem } from '@app/core/records';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { initialQueryItemsState } from '@app/store/query-items/query-items.reducer';
import { provideTestApp } from '@testing/app';
import { VideoPageComponent } from './video-page.component';

/**
 * The cast allows a record with just the two fields that the page reads.
 */
const queryItem = (id: number, videoId?: string) => ({ id, videoId }) as QueryItem;
const answer = (id: number, videoId?: string) =>
  QueryItemActions.fetchByIdSuccess({ queryItem: queryItem(id, videoId) });

/**
 * `known` is in the store before the page exists, and `inputs` are set before the first change
 * detection, so `ngOnInit` sees both.
 */
async function open({ known = [] as QueryItem[], inputs = {} } = {}) {
  const list = OrderedMap(known.map((item) => [item.id, item]));
  const alerts = vi.fn().mockResolvedValue({ present: () => Promise.resolve() });
  // With true the page stops after `pop`. With false it would go on to `navigateBack`, which this
  // stub lacks.
  const pop = vi.fn().mockResolvedValue(true);
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ state: { queryItems: { ...initialQueryItemsState, list } } }),
      provideIonicAngular(),
      { provide: Actions, useExisting: ScannedActionsSubject },
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { paramMap: convertToParamMap({ queryItemId: '7' }) } },
      },
      { provide: NavController, useValue: { pop } },
      { provide: ModalController, useValue: {} },
      { provide: AlertController, useValue: { create: alerts } },
    ],
  });
  const store = TestBed.inject<Store>(Store);
  // The spy has to stand before the page is created, or it would miss the request from `ngOnInit`.
  // It still passes actions on to the store.
  const dispatched = vi.spyOn(store, 'dispatch');
  const fixture = TestBed.createComponent(VideoPageComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const player = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('iframe')?.src;
  };
  const dispatch = (...actions: Action[]) => actions.forEach((action) => store.dispatch(action));
  const loadAlerts = TestBed.runInInjectionContext(injectAlertController);
  /** Waits until any alert would have been created. */
  const alertCount = async () => {
    await loadAlerts();
    // A timeout runs after the promise callbacks already in the queue, so an alert on its way is
    // counted too.
    await new Promise((resolve) => setTimeout(resolve));
    return alerts.mock.calls.length;
  };
  return { page: fixture.componentInstance, fixture, player, alerts, alertCount, pop, dispatch, dispatched };
}

describe('VideoPageComponent', () => {
  it('has a player only while the page is open', async () => {
    // The slashes and the question mark must arrive encoded, or they would change the path of the
    // address.
    const { page, player, dispatched } = await open({ inputs: { videoId: 'a/../b?c' } });
    expect(await player()).toBeUndefined();

    page.ionViewDidEnter();
    expect(await player()).toBe('https://www.youtube-nocookie.com/embed/a%2F..%2Fb%3Fc');

    page.ionViewDidLeave();
    expect(await player()).toBeUndefined();
    // With a `videoId` the page has no need of the query item, although the route names one.
    expect(dispatched).not.toHaveBeenCalled();
  });

  it('plays the video of its query item', async () => {
    const { page, player, dispatch, dispatched, alertCount } = await open({ known: [queryItem(7, 'x')] });
    // The page asks for the item even when the store has it.
    expect(dispatched).toHaveBeenCalledWith(QueryItemActions.fetchById({ queryItemId: 7 }));

    page.ionViewDidEnter();
    expect(await player()).toBe('https://www.youtube-nocookie.com/embed/x');

    // The answer for 8 has the wrong id and is passed over. The one for 7 fits, but the video is
    // known, so no alert follows.
    dispatch(answer(8), answer(7, 'x'), QueryItemActions.fetchByIdError());
    expect(await alertCount(), 'what follows is for other pages').toBe(0);
  });

  // The second action in each case would fit the request as well, and must not raise another
  // alert. An error carries no query item, so the page takes it as its own without comparing ids.
  it.each([
    { name: 'has no video', actions: [answer(7), answer(7)] },
    { name: 'cannot be loaded', actions: [QueryItemActions.fetchByIdError(), answer(7)] },
  ])('says so once when the query item $name, and leads back', async ({ actions }) => {
    const { dispatch, alerts, alertCount, pop } = await open();

    dispatch(...actions);

    expect(await alertCount()).toBe(1);
    const [{ buttons }] = alerts.mock.lastCall as [{ buttons: { handler: () => void }[] }];
    buttons[0].handler();
    // The handler does not wait for the navigation, but `pop` is called before the first pause in
    // `goBack`, so the check can follow at once.
    expect(pop).toHaveBeenCalledOnce();
  });

  it('says nothing of a failure when the video is known', async () => {
    const { dispatch, alertCount } = await open({ known: [queryItem(7, 'x')] });
    dispatch(QueryItemActions.fetchByIdError());
    expect(await alertCount()).toBe(0);
  });

  it('says nothing once the page is gone', async () => {
    const { fixture, dispatch, alertCount } = await open();

    // The request is still open here, and its answer arrives only after the page is destroyed.
    fixture.destroy();
    dispatch(answer(7));

    expect(await alertCount()).toBe(0);
  });
});
