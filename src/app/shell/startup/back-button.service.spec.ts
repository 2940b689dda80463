/*
 * Checks what a press of the hardware back button does: leave the app, go back, open the home
 * page, close an overlay or nothing. The stubbed platform collects the handlers that are
 * registered, and `press` runs them by priority. Before each test the service registers its
 * handlers anew, while `router` and `loading` are shared objects that a test changes to set the
 * scene.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { AlertController } from '@ionic/angular/alert-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Subscription } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { provideTestApp, recordActions } from '@testing/app';
import { BackButtonService } from './back-button.service';

describe('BackButtonService', () => {
  const pop = vi.fn(() => Promise.resolve(true));
  const navigateBack = vi.fn(() => Promise.resolve(true));
  const exitApp = vi.fn();
  const router = { url: '' };
  const loading = { isUp: false };
  /** As Ionic does it: the highest priority comes first, and may pass the button on. */
  const press = async () => {
    // Sorts a copy, because `shift` below empties the array and a second press needs the handlers
    // again.
    const inOrder = [...handlers].sort((a, b) => b.priority - a.priority);
    let work: unknown;
    // A handler that passes the button on calls this again from within. If it then returns
    // nothing, `?? work` keeps the inner handler's promise, so that `press` still waits for it.
    const pressNext = () => void (work = inOrder.shift()?.handle(pressNext) ?? work);
    pressNext();
    await work;
  };
  let handlers: { priority: number; handle: (passOn: () => void) => unknown }[];
  let actions: Action[];

  beforeEach(() => {
    // Promises keep running as usual; just the time limit for the second press is moved by hand.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    vi.clearAllMocks();
    router.url = '/app/home';
    loading.isUp = false;
    handlers = [];
    // Records the handler instead of subscribing it. The returned subscription is empty, so ending
    // it would not remove the handler from the list.
    const subscribeWithPriority = (priority: number, handle: () => unknown) => {
      handlers.push({ priority, handle });
      return new Subscription();
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular({ animated: false }),
        { provide: Platform, useValue: { backButton: { subscribeWithPriority } } },
        { provide: Router, useValue: router },
        { provide: NavController, useValue: { pop, navigateBack } },
        { provide: AppShellPort, useValue: { exitApp } },
        { provide: LoadingProvider, useValue: loading },
      ],
    });
    actions = recordActions();
    TestBed.inject(BackButtonService).subscribeBackButton();
  });
  afterEach(() => vi.useRealTimers());

  it('leaves the app only with a second press within two seconds', async () => {
    await press();
    vi.advanceTimersByTime(2001);
    await press();
    expect(exitApp).not.toHaveBeenCalled();
    expect(actions).toHaveLength(2);
    expect(actions[0]).toMatchObject({ options: { message: 'toast.exit', position: 'top', duration: 2000 } });

    // Counted from the second press, which came too late and opened a new period: 1999 ms is
    // within it, though 4000 ms have passed since the first press.
    vi.advanceTimersByTime(1999);
    await press();
    expect(exitApp).toHaveBeenCalledOnce();
    expect(pop).not.toHaveBeenCalled();
  });

  it.each([
    { url: '/app/home/performances/12', isFirst: false, opensHome: false },
    { url: '/app/home/performances/12', isFirst: true, opensHome: true },
    { url: '/app/calendar', isFirst: true, opensHome: true },
    { url: '/intro', isFirst: true, opensHome: false },
  ])('goes back from $url, the first page: $isFirst', async ({ url, isFirst, opensHome }) => {
    router.url = url;
    // `pop` answers `false` when there is no page to go back to. Home is then opened, except from
    // the intro.
    pop.mockResolvedValueOnce(!isFirst);
    await press();

    expect(pop).toHaveBeenCalledOnce();
    expect(navigateBack).toHaveBeenCalledTimes(opensHome ? 1 : 0);
    expect(actions).toEqual([]);
  });

  it('stays on the page while the user waits, even if the page has the button', async () => {
    const leave = vi.fn();
    // Stands for a page's own handler. It is not reached while loading is up, so the service has
    // to hold the button at a higher priority.
    TestBed.inject(Platform).backButton.subscribeWithPriority(5, leave);
    loading.isUp = true;
    await press();
    expect(leave).not.toHaveBeenCalled();
    expect(actions).toEqual([]);

    loading.isUp = false;
    await press();
    expect(leave).toHaveBeenCalledOnce();
  });

  it('closes one overlay at a time, the alert first', async () => {
    // Nothing in this test advances a faked `setTimeout`, so work of the overlays that waits for
    // one would never go on.
    vi.useRealTimers();
    // `backdropDismiss: false` rules out closing by a tap beside the overlay; the back button has
    // to close it all the same.
    const sheet = await TestBed.inject(ActionSheetController).create({ buttons: [], backdropDismiss: false });
    await sheet.present();
    const alert = await TestBed.inject(AlertController).create({ backdropDismiss: false });
    await alert.present();

    await press();
    expect([alert.isConnected, sheet.isConnected]).toEqual([false, true]);
    await press();
    expect(sheet.isConnected).toBe(false);
    expect(actions).toEqual([]);
  });
});
