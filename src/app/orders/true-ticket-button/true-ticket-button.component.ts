import { Component, input } from '@angular/core';
import type { Html } from '@app/core/records';

/** Opens the customer's wallet at the provider that holds the edition's tickets. Follows. */
@Component({
  selector: 'qz-true-ticket-button',
  template: '',
})
export class TrueTicketButtonComponent {
  /** Stands above the button. */
  readonly text = input<Html>();
  readonly fill = input<'solid' | 'outline'>('solid');
}
