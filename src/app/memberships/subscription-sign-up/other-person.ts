/*
 * Opens a dialog in which another person is named and resolves to that person. The injector
 * function fetches its services at once and returns a function that can be called later, outside
 * the injection context. A shared promise makes sure that one dialog is open at a time.
 */
import { inject } from '@angular/core';
import type { ObtainedUser } from '@app/checkout/obtain-other-user/obtain-other-user.component';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { User } from '@app/core/records';

/**
 * Lets the customer name somebody else to sign up. Undefined if nobody is named, or if that person has to agree first.
 */
export function injectOtherPerson() {
  const modalController = inject(ModalController);
  const alerts = inject(AlertService);
  const text = injectText();

  async function ask(onOpen: () => void): Promise<User | undefined> {
    const { ObtainOtherUserComponent } =
      await import('@app/checkout/obtain-other-user/obtain-other-user.component');
    const modal = await modalController.create({ component: ObtainOtherUserComponent });
    // Asked for before the modal is presented, so that even a quick dismissal is noticed.
    const dismissal = modal.onDidDismiss<ObtainedUser | undefined>();
    await modal.present();
    onOpen();
    const { data } = await dismissal;
    // Closing the dialog without data ends quietly. The alert is for data that name no person and
    // carry no permission.
    const person = data?.user ?? data?.permitter;
    if (data && !person && !data.hasPermission) {
      const texts = 'subscription.signup.signup-other.permission-missing.';
      await alerts.show({
        header: `${texts}header`,
        message: `${texts}message`,
        buttons: [text('button.ok')],
      });
    }
    return person;
  }

  // Holds the running dialog. A call meanwhile gets undefined at once, and its `onOpen` isn't
  // called. `finally` clears it after a failure too, so the next tap can open the dialog again.
  let answer: Promise<User | undefined> | undefined;
  /** A second tap finds the dialog open. */
  return (onOpen: () => void): Promise<User | undefined> =>
    answer ? Promise.resolve(undefined) : (answer = ask(onOpen).finally(() => (answer = undefined)));
}
