import type { AlertOptions } from '@ionic/angular';
import type { TranslateService } from '@ngx-translate/core';

/** Says what customers go without before they switch something off. Closes with the role "confirm" when they do. */
export function deactivationAlert(
  translate: TranslateService,
  message: string,
  deactivate?: () => void,
): AlertOptions {
  const text = (key: string) => String(translate.instant(key));
  return {
    subHeader: text('user.notifications.alert.title'),
    message: text(message),
    buttons: [
      { text: text('user.notifications.button.no'), role: 'cancel' },
      { text: text('user.notifications.button.yes'), role: 'confirm', handler: deactivate },
    ],
  };
}
