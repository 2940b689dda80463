/*
 * Listens to the store's toast, alert and modal actions and puts the matching Ionic overlay on the
 * screen, or closes a modal. Each effect only starts the work and drops its promise, so it is
 * ready for the next action at once, and none of them dispatches anything. What the user answers
 * to a toast or an alert goes back through the callbacks that the action carries. The one piece of
 * state that changes here is the set of modals that are being opened.
 */
import { inject, Injectable } from '@angular/core';
import type { ModalOptions, ToastOptions } from '@ionic/angular';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectModalController, injectToastController } from '@app/core/overlays/overlay-controllers';
import { injectOverlayTexts } from '@app/core/overlays/overlay-texts';
import { AlertActions } from './alert.actions';
import { ModalActions } from './modal.actions';
import { ToastActions } from './toast.actions';

/**
 * Shows the overlays that actions ask for. No effect waits for its overlay: several may be open at once, and one that
 * fails cannot end the effect.
 */
@Injectable()
export class UiEffects {
  private readonly actions$ = inject(Actions);
  private readonly texts = injectOverlayTexts();
  private readonly toastController = injectToastController();
  private readonly alerts = inject(AlertService);
  private readonly modalController = injectModalController();
  /**
   * Holds a component only from the request until its modal is presented. After that the same
   * component may be opened again, even on top of the first.
   */
  private readonly openingModals = new Set<ModalOptions['component']>();

  readonly createToast$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ToastActions.create),
        tap(({ options, onDidDismiss }) => void this.showToast(options, onDidDismiss)),
      ),
    { dispatch: false },
  );

  /**
   * The callback receives what `ask` resolves with. Without a callback, `then` gets undefined and
   * lets the answer pass.
   */
  readonly createAlert$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AlertActions.create),
        tap(({ options, onDidDismiss }) => void this.alerts.ask(options).then(onDidDismiss)),
      ),
    { dispatch: false },
  );

  readonly createModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ModalActions.create),
        tap(({ options }) => void this.showModal(options)),
      ),
    { dispatch: false },
  );

  readonly dismissModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ModalActions.dismiss),
        tap(({ data, role, id }) => void this.dismissModal(data, role, id)),
      ),
    { dispatch: false },
  );

  /**
   * The callbacks default to an empty record, so the lookup by role works for a toast that expects
   * no answer.
   */
  private async showToast(options: ToastOptions, onDidDismiss: Record<string, () => void> = {}) {
    const controller = await this.toastController();
    // The options are spread first, so that the converted message and buttons replace the raw
    // ones. A button given as an object keeps its role and handler and changes only its text;
    // without buttons the field stays undefined.
    const toast = await controller.create({
      ...options,
      message: this.texts.toHtml(options.message),
      buttons: options.buttons?.map((button) =>
        typeof button === 'string'
          ? this.texts.toText(button)
          : { ...button, text: this.texts.toText(button.text) },
      ),
    });
    const { role = '' } = await answerOf(toast);
    // A role without a callback is ignored: when only "cancel" is listed, a toast that closes with
    // "timeout" calls nothing.
    onDidDismiss[role]?.();
  }

  /** A double tap asks for the same modal twice. */
  private async showModal(options: ModalOptions) {
    // The check and the entry below both run before the first `await`. A second action for the
    // component therefore finds it in the set, however soon it follows.
    if (this.openingModals.has(options.component)) return;
    this.openingModals.add(options.component);
    try {
      const controller = await this.modalController();
      const modal = await controller.create(options);
      await modal.present();
    } finally {
      // Has to run after a failure too, or this component could not be opened again while the
      // service lives.
      this.openingModals.delete(options.component);
    }
  }

  /**
   * Without an `id`, Ionic closes the topmost modal.
   */
  private async dismissModal(data?: unknown, role?: string, id?: string) {
    const controller = await this.modalController();
    // Ionic rejects when there is no modal to close.
    await controller.dismiss(data, role, id).catch(() => false);
  }
}
