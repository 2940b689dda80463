/*
 * Runs `openMap` with each of its neighbours replaced by a stub that writes to one shared log.
 * Comparing that log with `calls` checks which steps happen and in what order: the loading
 * indicator comes before the navigation app and goes after it, and a browser gets nothing but a
 * notice.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { AlertService } from '../overlays/alert.service';
import { LoadingProvider } from '../overlays/loading.provider';
import { NavigationAppsPort } from '../platform/navigation-apps.port';
import { RUNTIME } from '../platform/runtime';
import { MapNavigatorService } from './map-navigator.service';

// Both phone cases expect the same three calls, because the loading indicator must go away even
// when no app could be opened.
it.each([
  { where: 'a phone', isNative: true, fails: false, calls: ['present', 'navigate', 'dismiss'] },
  {
    where: 'a phone without such an app',
    isNative: true,
    fails: true,
    calls: ['present', 'navigate', 'dismiss'],
  },
  { where: 'a browser', isNative: false, fails: false, calls: ['generic.only-in-app'] },
])('shows the way on $where', async ({ isNative, fails, calls }) => {
  const log: string[] = [];
  // Keeps the output quiet in the failing case, where `openMap` logs a warning.
  vi.spyOn(console, 'warn').mockReturnValue();
  const navigate = vi.fn(() => {
    log.push('navigate');
    return fails ? Promise.reject(new Error()) : Promise.resolve();
  });
  const loading = {
    present: () => Promise.resolve(log.push('present')),
    dismiss: () => Promise.resolve(log.push('dismiss')),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'en' }),
      { provide: RUNTIME, useValue: { isNative, platform: 'ios', isTablet: false } },
      { provide: AlertService, useValue: { ask: ({ message }: { message: string }) => log.push(message) } },
      { provide: LoadingProvider, useValue: loading },
      { provide: NavigationAppsPort, useValue: { navigate } },
    ],
  });
  // Only the header gets a text. The label for cancelling has none and is therefore expected below
  // as its key, `map.appselection.cancel`.
  TestBed.inject(TranslateService).setTranslation('en', { map: { appselection: { header: 'Which app?' } } });

  // A rejection that escaped `openMap` would fail the test here, so the failing case also proves
  // that it is caught.
  await TestBed.inject(MapNavigatorService).openMap('Muschelkai 1, 7140 Marenau');

  expect(log).toEqual(calls);
  if (isNative) {
    expect(navigate).toHaveBeenCalledWith(
      'Muschelkai 1, 7140 Marenau',
      expect.objectContaining({ appSelection: { header: 'Which app?', cancel: 'map.appselection.cancel' } }),
    );
  }
});
