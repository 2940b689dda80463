import { inject, Injectable, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { AlertOptions, ModalOptions, ToastOptions } from '@ionic/angular';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { TranslateService } from '@ngx-translate/core';
import { tap } from 'rxjs';
import {
  injectAlertController,
  injectModalController,
  injectToastController,
} from '@app/core/overlays/overlay-controllers';
import { AlertActions } from './alert.actions';
import { ModalActions } from './modal.actions';
import { showToast, ToastActions } from './toast.actions';

/**
 * Shows overlays for whoever dispatches one. No effect waits for its overlay: several may be open at once, and one
 * that fails cannot end the effect.
 */
@Injectable()
export class UiEffects {
  private readonly actions$ = inject(Actions);
  private readonly translate = inject(TranslateService);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly toastController = injectToastController();
  private readonly alertController = injectAlertController();
  private readonly modalController = injectModalController();
  private readonly openingModals = new Set<ModalOptions['component']>();

  readonly createToast$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(ToastActions.create),
        tap(({ options, onDidDismiss }) => void this.showToast(options, onDidDismiss)),
      ),
    { dispatch: false },
  );

  readonly createAlert$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(AlertActions.create),
        tap(({ options }) => void this.showAlert(options)),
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

  private async showToast(options: ToastOptions, onDidDismiss: Record<string, () => void> = {}) {
    const controller = await this.toastController();
    const toast = await controller.create({
      ...options,
      message: this.toHtml(options.message),
      buttons: options.buttons?.map((button) =>
        typeof button === 'string' ? this.toText(button) : { ...button, text: this.toText(button.text) },
      ),
    });
    const dismissed = toast.onDidDismiss();
    await toast.present();
    const { role = '' } = await dismissed;
    onDidDismiss[role]?.();
  }

  private async showAlert(options: AlertOptions) {
    const controller = await this.alertController();
    const alert = await controller.create({
      ...options,
      header: this.toText(options.header),
      subHeader: this.toText(options.subHeader),
      message: this.toHtml(options.message),
    });
    await alert.present();
  }

  /** A double tap asks for the same modal twice. */
  private async showModal(options: ModalOptions) {
    if (this.openingModals.has(options.component)) return;
    this.openingModals.add(options.component);
    try {
      const controller = await this.modalController();
      const modal = await controller.create(options);
      await modal.present();
    } finally {
      this.openingModals.delete(options.component);
    }
  }

  private async dismissModal(data?: unknown, role?: string, id?: string) {
    const controller = await this.modalController();
    // The UI kit rejects when there is nothing to close.
    await controller.dismiss(data, role, id).catch(() => false);
  }

  /** A text that is no key comes back as it is. */
  private toText<T extends string | undefined>(key: T): T {
    return key && (this.translate.instant(key) as T);
  }

  /** Messages are shown as HTML and may come from the back end; the UI kit's own cleaning lets scripts through. */
  private toHtml(message: ToastOptions['message']): ToastOptions['message'] {
    return typeof message === 'string'
      ? (this.sanitizer.sanitize(SecurityContext.HTML, this.toText(message)) ?? undefined)
      : message;
  }
}
