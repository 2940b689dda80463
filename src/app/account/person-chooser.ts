import { inject } from '@angular/core';
import type { AlertButton } from '@ionic/angular';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';

const TEXTS = 'cart-configuration.user.popup';

export interface PersonOption {
  value: string;
  label: string;
}

export interface PersonChoice {
  /** Somebody who isn't in the list. */
  isNew: boolean;
  /** Absent when the user has marked nobody. */
  value?: string;
}

export const nameOf = ({ firstname = '', lastname = '' }: { firstname?: string; lastname?: string }) =>
  `${firstname} ${lastname}`.trim();

/**
 * Asks whom a ticket is for. The answer is undefined when the user turns away. With `remove`, people can be deleted
 * from the list, which stays open meanwhile.
 */
export function injectPersonChooser() {
  const alerts = inject(AlertService);
  const toText = injectText();
  const text = (name: string) => toText(`${TEXTS}.${name}`);

  return async (
    people: PersonOption[],
    remove?: (value: string | undefined) => Promise<boolean>,
  ): Promise<PersonChoice | undefined> => {
    // While somebody is being deleted, nobody can be chosen, or deleted once more.
    let isRemoving = false;
    const removal: AlertButton = {
      text: text('delete'),
      role: 'destructive',
      handler: (value?: string) => {
        if (!isRemoving) {
          isRemoving = true;
          void remove?.(value).then((isRemoved) => {
            isRemoving = false;
            if (isRemoved) alert.inputs = alert.inputs.filter((input) => input.value !== value);
          });
        }
        return false;
      },
    };
    const alert = await alerts.show({
      header: `${TEXTS}.title`,
      subHeader: `${TEXTS}.subtitle`,
      inputs: people.map((person) => ({ type: 'radio', ...person })),
      buttons: [
        ...(remove ? [removal] : []),
        { text: text('new'), role: 'new' },
        { text: text('choose'), role: 'choose', handler: () => !isRemoving },
      ],
    });
    const { role, data } = await alert.onDidDismiss<{ values?: string }>();
    return role === 'new' || role === 'choose' ? { isNew: role === 'new', value: data?.values } : undefined;
  };
}
