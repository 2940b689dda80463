/*
 * Starts the app shell with stubbed services and checks the order of its start-up steps and its
 * first page. The stubs and the store's actions write into one shared list, `steps`, so calls to
 * services and dispatched actions can be compared as a single sequence. `start` builds the
 * component, waits until routing has happened, and hands back what the tests look at.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withDisabledInitialNavigation } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { BranchProvider } from '@app/community/branch.provider';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { AppFactoryComponent } from './app-factory.component';
import { ScreenService } from './screen.service';

@Component({ template: '' })
class PageStub {}

describe('AppFactoryComponent', () => {
  // The component sets this class on the document's root element, which outlives the test bed and
  // would carry over into the next test.
  afterEach(() => document.documentElement.classList.remove('is-ios'));

  async function start({ onboarding = false, introShown = false }) {
    const steps: string[] = [];
    const step = (name: string) => () => void steps.push(name);
    const loadHomePage = vi.fn(() => PageStub);
    // A test sends app states through this by hand, in place of the native shell.
    const stateChanges$ = new Subject();
    // Initial navigation is switched off as in the real module, so that a navigation here comes
    // from the component. The storage stub turns `false` into `undefined`, the answer for a value
    // that was never stored.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG: { onboarding } } }),
        provideIonicAngular(),
        provideRouter(
          [
            { path: 'intro', component: PageStub },
            { path: '', loadComponent: loadHomePage },
          ],
          withDisabledInitialNavigation(),
        ),
        { provide: RUNTIME, useValue: { isNative: true, platform: 'ios', isTablet: false } },
        { provide: StorageService, useValue: { get: () => Promise.resolve(introShown || undefined) } },
        { provide: AppShellPort, useValue: { stateChanges$ } },
        { provide: ScreenService, useValue: { prepareScreen: step('screen') } },
        { provide: BranchProvider, useValue: { init: step('links') } },
        {
          provide: CleverTapProvider,
          useValue: { init: step('push'), notifyDeviceReady: step('device ready') },
        },
      ],
    });
    const actions = TestBed.inject(ScannedActionsSubject);
    // Subscribed before the component exists, since the subject does not replay actions dispatched
    // earlier.
    actions.subscribe(({ type }: Action) => steps.push(type));
    TestBed.createComponent(AppFactoryComponent);
    // Both conditions are needed: the cookie request is dispatched one task before the router
    // starts, so the action alone would let the test read the address too early.
    await waitUntil(() => steps.includes('[Auth] Request Cookies') && TestBed.inject(Router).navigated);
    return { steps, loadHomePage, stateChanges$, url: TestBed.inject(Router).url };
  }

  it.each([
    { onboarding: false, introShown: false, opensIntro: false },
    { onboarding: true, introShown: true, opensIntro: false },
    { onboarding: true, introShown: false, opensIntro: true },
  ])('with onboarding $onboarding, seen before $introShown', async ({ opensIntro, ...edition }) => {
    const { steps, url, loadHomePage } = await start(edition);

    // Compares the whole list, so an extra, missing or swapped step fails too. 'screen' is there
    // because the runtime stub says `isNative`.
    expect(steps).toEqual([
      ...['links', 'push', 'device ready', 'screen'],
      ...(opensIntro ? [] : ['[INTRO] Finished']),
      '[Auth] Request Cookies',
    ]);
    expect(url === '/intro').toBe(opensIntro);
    // The route loads its page lazily, so zero calls prove that the home page was not fetched
    // behind the intro.
    expect(loadHomePage).toHaveBeenCalledTimes(opensIntro ? 0 : 1);
  });

  it('marks the document for styles and restarts, and reports when the app comes back', async () => {
    const { steps, stateChanges$ } = await start({});
    stateChanges$.next({ isActive: true });

    expect(steps.at(-1)).toBe('[NativeShell] App State Change');
    expect(document.body.dataset['saleschannel']).toBe('lk');
    expect(document.documentElement.classList).toContain('is-ios');
    expect(window.initialHref).toBe('app/home');
  });
});
