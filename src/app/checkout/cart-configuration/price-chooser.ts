/*
 * Lets the customer pick one of a ticket's price groups or promotions in a radio alert, and turns
 * the picked key back into the discounts it stands for.
 */
import { inject } from '@angular/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type { Discounts } from '@app/seatplan/discounts';
import { keyOfChoice, toGroupOption, toPromotionOption } from '@app/seatplan/discounts';
import type { TicketPrices } from '../cart-config-element/cart-config-element.component';

/** Asks at what price a ticket is wanted. Undefined when it stays as it is. */
export function injectPriceChooser() {
  // Injected up front, because the returned function runs later, outside the injection context.
  const alerts = inject(AlertService);
  const text = injectText();

  return async (prices: TicketPrices): Promise<Discounts | undefined> => {
    const { seatReservation: seat, validPriceRuleGroups: groups, promotions } = prices;
    // The groups are copied before sorting, since sort would reorder the caller's array.
    const options = [
      ...[...groups].sort((a, b) => a.id - b.id).map(toGroupOption),
      ...promotions.map((promotion) => toPromotionOption(promotion, seat)),
    ];
    const current = keyOfChoice(seat);
    const alert = await alerts.show({
      header: 'payment.cart.choose',
      inputs: options.map(({ key, label }) => ({
        type: 'radio',
        label,
        value: key,
        checked: key === current,
      })),
      buttons: [
        { text: text('button.cancel'), role: 'cancel' },
        { text: 'OK', role: 'confirm' },
      ],
    });
    const { data, role } = await alert.onDidDismiss<{ values?: string }>();
    // Any other way of closing the alert leaves the key undefined, so no discounts are returned.
    // Confirming the option that was already checked has the same result.
    const key = role === 'confirm' ? data?.values : undefined;
    return key === current ? undefined : options.find((option) => option.key === key)?.discounts;
  };
}
