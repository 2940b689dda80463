import { Component, input } from '@angular/core';
import type { Html } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-pressreview', template: '' })
export class EventPressreviewComponent {
  readonly pressReview = input<Html>();
  readonly pressQuote = input<string>();
  readonly pressSource = input<string>();
}
