import type { Question } from '@app/core/overlays/alert.service';

/** Says what customers go without before they switch something off. */
export const deactivationQuestion = (message: string): Question => ({
  subHeader: 'user.notifications.alert.title',
  message,
  no: 'user.notifications.button.no',
  yes: 'user.notifications.button.yes',
});
