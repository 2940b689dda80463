/*
 * Drives the settings component through its rendered selects and checks what reaches the store,
 * the storage and the web view. The store runs without effects, so no one answers a profile update
 * unless the test dispatches the success or error action itself. `open` builds the component and
 * starts recording actions, and `choose` imitates a selection. The language change is
 * asynchronous, so the tests wait for its last visible result before they look at the rest.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initAction } from '@app/store/init.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { UserSettingsOverviewComponent } from './user-settings-overview.component';

const IDA = { id: 2, authenticated: true, email: 'ida@example.test' };
const REGIONS = [
  { id: 1, label: 'Marenau' },
  { id: 3, label: 'Tannwinkel' },
];

describe('UserSettingsOverviewComponent', () => {
  // Resolves by default, so a language change runs through to the restart; one test makes a single
  // call reject instead.
  const storage = { set: vi.fn(() => Promise.resolve()) };
  const webView = { load: vi.fn() };
  const loading = { present: vi.fn(), dismiss: vi.fn() };
  let store: Store;
  let actions: Action[];

  // The mocks are shared by the tests, so their calls are cleared each time. The locale has to be
  // set before `open`, because the component reads it once, while it is being created.
  beforeEach(() => {
    vi.clearAllMocks();
    globalThis.__localeId__ = 'de-DE';
  });

  // The default of two languages brings up the language select; a test that passes one language
  // gets none.
  async function open(SUPPORTED_LANGUAGES = ['de-DE', 'en-GB']) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { LANGUAGE: { SUPPORTED_LANGUAGES, DEFAULT_LANGUAGE: 'de-DE' } },
          effects: [],
        }),
        provideIonicAngular(),
        { provide: ActivatedRoute, useValue: {} },
        { provide: NavController, useValue: {} },
        { provide: StorageService, useValue: storage },
        { provide: WebViewPort, useValue: webView },
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    store = TestBed.inject<Store>(Store);
    actions = [];
    // Subscribed before the component exists, so actions from its creation would be recorded too.
    // The callback looks up `actions` at each push, which is why a test may replace the array with
    // an empty one midway.
    TestBed.inject<Actions<Action>>(Actions).subscribe((action) => actions.push(action));
    const fixture = TestBed.createComponent(UserSettingsOverviewComponent);
    await fixture.whenStable();
    // A function rather than a list, since selects come and go with the state and have to be
    // queried afresh.
    const choosers = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-select')];
    return { fixture, choosers };
  }
  // Sends the event the component listens to without opening the select's overlay. The element's
  // own `value` stays as it was, so a later check of it sees what the component has bound.
  const choose = (chooser: HTMLIonSelectElement, value: unknown) =>
    chooser.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));

  it('restarts a visitor in the chosen language', async () => {
    const { choosers } = await open();
    choose(choosers()[0], 'en-GB');
    // Loading comes after the awaited storage call, so once it has happened the storage has been
    // written as well.
    await waitUntil(() => webView.load.mock.calls.length);
    expect(storage.set.mock.calls).toEqual([['userSetLanguage', 'en-GB']]);
    expect(actions).toEqual([]);
  });

  it('tells the profile of a customer first, and keeps the language when that is refused', async () => {
    const { fixture, choosers } = await open();
    // Makes the user an authenticated one, which sends the language change through the profile.
    // This action is recorded too, hence the look at the last entry below.
    store.dispatch(AuthActions.persistLogin({ user: IDA }));
    choose(choosers()[0], 'en-GB');
    expect(actions.at(-1)).toEqual(ProfileActions.updateLanguage({ user: { ...IDA, locale: 'en-GB' } }));

    // Dispatched after the choice, because the component begins to listen for an answer when it
    // asks.
    store.dispatch(ProfileActions.updateLanguageError());
    await waitUntil(() => actions.at(-1)?.type === ToastActions.create.type);
    await fixture.whenStable();
    expect(loading.dismiss).toHaveBeenCalledOnce();
    expect(storage.set).not.toHaveBeenCalled();
    // The component had moved to en-GB at the choice, so de-DE here shows that it went back.
    expect(choosers()[0].value).toBe('de-DE');

    // A second try after the refusal, this time answered with success, shows that the failure
    // leaves the component usable.
    choose(choosers()[0], 'en-GB');
    store.dispatch(ProfileActions.updateLanguageSuccess());
    await waitUntil(() => webView.load.mock.calls.length);
  });

  it('does not restart when the choice could not be kept', async () => {
    storage.set.mockRejectedValueOnce(new Error('disk full'));
    const { choosers } = await open();
    choose(choosers()[0], 'en-GB');
    // The component dismisses the loading overlay on its failure path alone, so this wait ends
    // once the error has been handled and a missing restart means something.
    await waitUntil(() => loading.dismiss.mock.calls.length);
    expect(webView.load).not.toHaveBeenCalled();
  });

  it('offers only what there is to choose', async () => {
    const { fixture, choosers } = await open(['de-DE']);
    // Puts regions into the store the way the app starts with stored values: an object of keys
    // with JSON strings, so each value is stringified on its own.
    const start = async (availableRegions: typeof REGIONS) => {
      const stored = { selectedRegion: REGIONS[0], availableRegions };
      store.dispatch(
        initAction(
          Object.fromEntries(Object.entries(stored).map(([key, value]) => [key, JSON.stringify(value)])),
        ),
      );
      await fixture.whenStable();
    };
    // One language and one region leave nothing to choose, so neither select is rendered.
    await start(REGIONS.slice(0, 1));
    expect(choosers()).toEqual([]);

    await start(REGIONS);
    // Drops the two init actions, leaving just what the choices below cause.
    actions = [];
    // With one language the region select is the first and only one. Region 1 is already selected
    // and dispatches nothing, so region 3 accounts for the single action expected.
    choose(choosers()[0], 1);
    choose(choosers()[0], 3);
    expect(actions).toEqual([RegionActions.set({ regionId: 3, userChangedRegion: true })]);
  });
});
