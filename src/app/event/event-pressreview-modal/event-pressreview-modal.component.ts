import { Component, input } from '@angular/core';
import type { Html } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-pressreview-modal', template: '' })
export class EventPressreviewModalComponent {
  readonly pressReview = input<Html>();
}
