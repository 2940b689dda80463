import { inject } from '@angular/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type { Package, PriceGroupId } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';

/**
 * Asks in which of its price categories a package is booked. Undefined when the user thinks better of it, or has tapped
 * twice and is being asked already.
 */
export function injectChoosePriceCategory(): (
  pkg: Pick<Package, 'priceRuleGroups'>,
  current?: PriceGroupId,
) => Promise<PriceGroupId | undefined> {
  const alerts = inject(AlertService);
  const toText = injectText();
  const text = (key: string) => toText(`package.info.alert.package-radio.${key}`);
  const runAlone = createRunAlone();

  const ask = async ({ priceRuleGroups }: Pick<Package, 'priceRuleGroups'>, current?: PriceGroupId) => {
    let choice: PriceGroupId | undefined;
    await alerts.ask({
      header: text('title'),
      subHeader: text('subtitle'),
      inputs: priceRuleGroups
        .filter(({ isPriceRuleGroupAvailable }) => isPriceRuleGroupAvailable)
        .map(({ id, groupName }) => ({
          type: 'radio',
          label: groupName,
          value: id,
          checked: id === current,
        })),
      buttons: [
        { text: text('cancel'), role: 'cancel' },
        {
          text: text('choose'),
          handler: (id?: PriceGroupId) => {
            choice = id;
            // Keeps the alert open until one is chosen.
            return id !== undefined;
          },
        },
      ],
    });
    return choice;
  };
  return (pkg, current) => runAlone(() => ask(pkg, current));
}
