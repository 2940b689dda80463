/*
 * Runs `LoadingProvider` with Ionic's real loading controller and counts the `ion-loading`
 * elements in the document. The cases cover what is shared between callers: the one overlay, the
 * set of owners that keeps it up, and the body class that blocks the page until the overlay has
 * appeared. Several of them call `dismiss` or a second `present` before the first `present` has
 * finished, as the order of these calls decides which overlay survives.
 */
import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { waitUntil } from '@testing/wait';
import { PATIENCE_MS } from '../platform/patience';
import { LoadingProvider } from './loading.provider';

describe('LoadingProvider', () => {
  let loadingProvider: LoadingProvider;
  const overlays = () => document.querySelectorAll('ion-loading');

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideIonicAngular({ animated: false }), provideTranslateService()],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', {
      loading: { labels: { wait: 'Please wait...' } },
      update: { started: 'Starting', download: 'Loaded {{progress}} %' },
    });
    translate.use('en');
    loadingProvider = TestBed.inject(LoadingProvider);
  });

  it('shows one overlay, whoever else asks, and changes its text in place', async () => {
    // Without an overlay there is nothing to update, so this text is dropped and must not turn up
    // later.
    loadingProvider.updateMesssage('update.download', { progress: 10 });
    // The first call sets the overlay's promise before it waits for anything. The second one finds
    // it and returns, so its default text is never used.
    await Promise.all([loadingProvider.present({ message: 'update.started' }), loadingProvider.present()]);
    expect(overlays()).toHaveLength(1);
    expect(overlays()[0].message).toBe('Starting');

    // The new text is set in a callback of the overlay's promise, hence the wait.
    loadingProvider.updateMesssage('update.download', { progress: 40 });
    await waitUntil(() => overlays()[0].message === 'Loaded 40 %');

    await loadingProvider.dismiss();
    expect(overlays()).toHaveLength(0);
  });

  it('takes the page from the user at once, and gives it back however the work ends', async () => {
    const isBlocked = () => document.body.classList.contains('qz-blocked');
    const presented = loadingProvider.present();
    // Checked before any `await`: the class has to be there as soon as `present` returns its
    // promise.
    expect(isBlocked()).toBe(true);
    await presented;
    expect(isBlocked(), 'the overlay covers the page').toBe(false);
    await loadingProvider.dismiss();

    // Not awaited, so that `dismiss` comes while the overlay is still being created.
    void loadingProvider.present();
    await loadingProvider.dismiss();
    expect(isBlocked()).toBe(false);
  });

  it('gives the page back when the overlay does not come', async () => {
    const controller = TestBed.inject(LoadingController);
    // A promise that never settles leaves only the time limit to end the wait.
    vi.spyOn(controller, 'create').mockReturnValue(new Promise(() => undefined));
    vi.useFakeTimers();
    const presented = loadingProvider.present();
    await vi.advanceTimersByTimeAsync(PATIENCE_MS);
    await presented;
    expect(document.body.classList).not.toContain('qz-blocked');
  });

  it('stays until everybody is done who has to wait', async () => {
    // Owners are told apart by identity, so two empty objects count as two.
    const [download, signIn] = [{}, {}];
    await loadingProvider.present({ message: 'update.started' }, download);
    await loadingProvider.present({}, signIn);
    // Without an owner the provider itself is the third one. After the next two dismissals only
    // `signIn` is left, and the overlay stays.
    await loadingProvider.present();
    await loadingProvider.dismiss(download);
    await loadingProvider.dismiss();
    expect(overlays()).toHaveLength(1);

    await loadingProvider.dismiss(signIn);
    expect(overlays()).toHaveLength(0);
  });

  it('leaves nothing behind when the work ends before the overlay is there', async () => {
    const first = loadingProvider.present({ message: 'update.started' });
    await loadingProvider.dismiss();
    // The first overlay arrives when the provider already holds the promise of the second, so it
    // is removed unseen. Only the default text remains.
    const second = loadingProvider.present();
    await Promise.all([first, second]);
    expect([...overlays()].map(({ message }) => message)).toEqual(['Please wait...']);

    await loadingProvider.dismiss();
    await loadingProvider.dismiss();
    expect(overlays()).toHaveLength(0);
  });

  it('shows the next overlay after one was closed from outside', async () => {
    const download = {};
    await loadingProvider.present({ backdropDismiss: true, message: 'update.started' }, download);
    // Closing from outside clears all owners, `download` included. Its late `dismiss` below
    // therefore finds nothing to delete and leaves the next overlay to its own owner.
    await overlays()[0].dismiss(undefined, 'backdrop');
    await loadingProvider.present();
    await loadingProvider.dismiss(download);
    expect([...overlays()].map(({ message }) => message)).toEqual(['Please wait...']);

    await loadingProvider.dismiss();
    expect(overlays()).toHaveLength(0);
  });
});
