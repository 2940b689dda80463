import { injectModalController } from '@app/core/overlays/overlay-controllers';
import type { ObtainedUser } from './obtain-other-user.component';

/** Opens the dialog in which customers name somebody else. Nothing comes back when they would rather not. */
export function injectAskForOtherUser() {
  const modalController = injectModalController();
  return async (options: { canAddCurrentUser: boolean }): Promise<ObtainedUser | undefined> => {
    const [{ ObtainOtherUserComponent }, controller] = await Promise.all([
      import('./obtain-other-user.component'),
      modalController(),
    ]);
    const modal = await controller.create({ component: ObtainOtherUserComponent, componentProps: options });
    const dismissal = modal.onDidDismiss<ObtainedUser | undefined>();
    await modal.present();
    return (await dismissal).data;
  };
}
