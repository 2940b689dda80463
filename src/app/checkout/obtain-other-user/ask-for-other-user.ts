import { answerOf } from '@app/core/overlays/answer-of';
import { injectModalController } from '@app/core/overlays/overlay-controllers';
import { injectStillHere } from '@app/core/routing/still-here';
import type { ObtainedUser } from './obtain-other-user.component';

/**
 * Opens the dialog in which customers name somebody else. Undefined when they would rather not, or have gone to another
 * page while its code was downloaded.
 */
export function injectAskForOtherUser() {
  const modalController = injectModalController();
  const rememberPage = injectStillHere();
  return async (options: { canAddCurrentUser: boolean }): Promise<ObtainedUser | undefined> => {
    const isStillHere = rememberPage();
    const [{ ObtainOtherUserComponent }, controller] = await Promise.all([
      import('./obtain-other-user.component'),
      modalController(),
    ]);
    if (!isStillHere()) return undefined;
    const modal = await controller.create({ component: ObtainOtherUserComponent, componentProps: options });
    return (await answerOf<ObtainedUser>(modal)).data;
  };
}
