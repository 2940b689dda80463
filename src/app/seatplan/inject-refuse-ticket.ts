import { inject } from '@angular/core';
import type { Action } from '@ngrx/store';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { injectText } from '@app/core/overlays/inject-text';
import { maxTicketsInCart } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';

/** Draws the eye to the tickets that could be given back. The action tells how many the user can have. */
export function injectRefuseTicket(): (most?: number) => Action {
  const errorProvider = inject(ErrorProvider);
  const text = injectText();
  return (number = maxTicketsInCart) => {
    errorProvider.startRippleAnimation('qz-ticket-small button:has(> [name=close])');
    const message = text('seatplan.toast.toomanytickets.message', { number });
    return showToast(message, { duration: 2000 });
  };
}
