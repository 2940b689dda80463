/*
 * Runs `injectWhileLoading` through the ways in which work can end: a result, a failure, an
 * unsubscription or a navigation. Each row runs twice, first alone and then while another owner
 * holds the overlay. The first run must take the overlay down, the second must leave it up.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationStart, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { LoadingProvider } from './loading.provider';
import { injectWhileLoading } from './while-loading';

let whileLoading: ReturnType<typeof injectWhileLoading>;
let loadingProvider: LoadingProvider;
const events = new Subject<NavigationStart>();

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false }),
      provideTranslateService(),
      { provide: Router, useValue: { events } },
    ],
  });
  loadingProvider = TestBed.inject(LoadingProvider);
  whileLoading = TestBed.runInInjectionContext(injectWhileLoading);
});

it.each([
  { what: 'a promise gives its result', run: () => whileLoading(Promise.resolve(1)) },
  { what: 'a promise fails', run: () => whileLoading(Promise.reject(new Error())) },
  { what: 'a call answers', run: () => firstValueFrom(whileLoading(of(1))) },
  { what: 'a call fails', run: () => firstValueFrom(whileLoading(throwError(() => new Error()))) },
  {
    what: 'a call is given up',
    // `NEVER` sends neither a value nor an error, so only the `finalize` callback can close the
    // overlay.
    run: () => Promise.resolve(whileLoading(NEVER).subscribe().unsubscribe()),
  },
  {
    what: 'its page is left',
    run: () => {
      // The promise never settles, which leaves the `NavigationStart` event as the only thing that
      // closes the overlay.
      void whileLoading(new Promise(() => undefined));
      events.next(new NavigationStart(1, '/app/home'));
      return Promise.resolve();
    },
  },
])('closes when $what, unless others still need it', async ({ run }) => {
  // Failures reach the caller unchanged; here only the state of the overlay counts.
  await run().catch(() => undefined);
  expect(loadingProvider.isUp).toBe(false);

  await loadingProvider.present();
  await run().catch(() => undefined);
  expect(loadingProvider.isUp).toBe(true);
  await loadingProvider.dismiss();
  expect(document.querySelector('ion-loading')).toBeNull();
});
