/*
 * Runs the toast, alert, modal and navigation effects by dispatching actions to a store and
 * looking at the outcome. Toasts and alerts are drawn by Ionic itself and read from the document,
 * whereas NavController is replaced by spies. Overlays appear some time after the dispatch, so
 * those tests wait for them; the navigation test can check its spies at once.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import { provideTestApp } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { AlertActions } from './alert.actions';
import { ModalActions } from './modal.actions';
import { RouterActions } from './router.actions';
import { RouterEffects } from './router.effects';
import { ToastActions } from './toast.actions';
import { UiEffects } from './ui.effects';

const TEXTS = { update: { message: 'Update available!', later: 'Later', install: 'Get it now' } };

describe('overlays on demand', () => {
  // One pair of spies serves all tests, so their calls have to be cleared before each, or the
  // checks for exactly one call would count earlier ones.
  const navController = { navigateForward: vi.fn(), navigateBack: vi.fn() };
  let store: Store;

  beforeEach(() => {
    vi.clearAllMocks();
    // Ionic shows markup in messages as plain text unless innerHTMLTemplatesEnabled is set, and
    // the markup test depends on it. Without animations the overlays come and go sooner.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [UiEffects, RouterEffects] }),
        provideIonicAngular({ animated: false, innerHTMLTemplatesEnabled: true }),
        { provide: NavController, useValue: navController },
      ],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', TEXTS);
    translate.use('en');
    store = TestBed.inject<Store>(Store);
  });

  /** A part of the overlay on screen, once it is drawn. */
  const part = (overlay: string, selector: string) =>
    waitUntil(() => {
      const element = document.querySelector(overlay);
      // Ionic draws a toast inside a shadow root but an alert in the ordinary document, so the
      // search falls back to the element itself. As long as nothing is drawn the result is empty
      // and the wait goes on.
      return (element?.shadowRoot ?? element)?.querySelector<HTMLElement>(selector);
    });

  it('translates a toast and answers with the button it was closed by', async () => {
    // The handlers are keyed by the role of the button that closes the toast.
    const onDidDismiss = { install: vi.fn(), cancel: vi.fn() };
    const buttons = [
      { text: 'update.later', role: 'cancel' },
      { text: 'update.install', role: 'install' },
    ];
    store.dispatch(ToastActions.create({ options: { message: 'update.message', buttons }, onDidDismiss }));
    expect((await part('ion-toast', '.toast-message')).textContent).toBe('Update available!');
    // The install button is the second of the two, hence the last child.
    const install = await part('ion-toast', '.toast-button:last-child');
    expect(install.textContent).toBe('Get it now');

    // A toast that is still coming in can't be closed yet.
    await waitUntil(() => (install.click(), onDidDismiss.install.mock.calls.length));
    // Only the handler for the role that closed the toast may run.
    expect(onDidDismiss.cancel).not.toHaveBeenCalled();
  });

  it('tells when a toast ran out of time', async () => {
    // Ionic closes a toast whose duration is over with the role 'timeout', so a handler under that
    // key is called although no button was pressed.
    const timeout = vi.fn();
    store.dispatch(
      ToastActions.create({ options: { message: 'Gespeichert', duration: 1 }, onDidDismiss: { timeout } }),
    );
    await waitUntil(() => timeout.mock.calls.length);
  });

  it('translates an alert, apart from its buttons', async () => {
    store.dispatch(AlertActions.create({ options: { header: 'update.message', buttons: ['update.later'] } }));
    expect((await part('ion-alert', '.alert-title')).textContent).toBe('Update available!');
    // TEXTS has a translation for this key, so seeing the key itself proves that button texts are
    // left alone.
    expect((await part('ion-alert', '.alert-button')).textContent).toBe('update.later');
  });

  it.each([
    { action: ToastActions, overlay: 'ion-toast', selector: '.toast-message' },
    { action: AlertActions, overlay: 'ion-alert', selector: '.alert-message' },
  ])('shows markup in an $overlay and runs no script from it', async ({ action, overlay, selector }) => {
    const run = vi.fn();
    // An inline handler looks its names up on the global object, so the spy must be there to
    // notice a call.
    vi.stubGlobal('run', run);
    // The source is no image, so loading fails and would set off the onerror handler if it were
    // still in place.
    const image = '<img src="data:," onerror="run()">';
    store.dispatch(
      action.create({
        options: { message: `Für <b>dich</b>${image}<form><input name="children">${image}</form>` },
      }),
    );
    const shown = await part(overlay, selector);
    expect(shown.querySelector('b')?.textContent).toBe('dich');
    // Images and form fields add no text, so only the words of the message remain.
    expect(shown.textContent).toBe('Für dich');
    const images = shown.querySelectorAll('img');
    // Each decode settles once its image has loaded or failed, and the failure is expected.
    // Without this wait the check on the spy could pass before a handler had had time to run.
    await Promise.all([...images].map((img) => img.decode().catch(() => undefined)));
    // Both images must still be there, or the silent spy would prove nothing about their handlers.
    expect(images).toHaveLength(2);
    expect(run).not.toHaveBeenCalled();
    vi.unstubAllGlobals();
  });

  // The effect runs within the dispatch, so no waiting is needed.
  it('navigates forward unless told to go back', () => {
    const commands = ['cart', 12, 34];
    const extras = { queryParams: { quotaId: 5 } };
    const back = { ...extras, animationDirection: 'back' as const };
    store.dispatch(RouterActions.navigate(commands, extras));
    store.dispatch(RouterActions.navigate(commands, back));
    expect(navController.navigateForward).toHaveBeenCalledExactlyOnceWith(commands, extras);
    // Exactly one call to each spy shows that neither action went both ways. The extras arrive
    // whole, with the direction that chose the method.
    expect(navController.navigateBack).toHaveBeenCalledExactlyOnceWith(commands, back);
  });

  it('does not mind that there is no modal to close', async () => {
    // The spy only watches: the real dismiss still runs and finds no modal.
    const dismiss = vi.spyOn(ModalController.prototype, 'dismiss');
    store.dispatch(ModalActions.dismiss({ success: true }));
    // The two undefined values are the role and the id, which the action leaves out.
    await waitFor(() =>
      expect(dismiss).toHaveBeenCalledExactlyOnceWith({ success: true }, undefined, undefined),
    );
    // The real calls have to end before the spy is removed; allSettled accepts a rejection, which
    // is a possible answer when nothing is open.
    await Promise.allSettled(dismiss.mock.results.map(({ value }) => value as Promise<boolean>));
    dismiss.mockRestore();
  });
});
