/*
 * Shows the press review in the general text modal under a fixed translation key, and adds no
 * logic of its own.
 */
import { Component, input } from '@angular/core';
import type { Html } from '@app/core/records';
import { TextModalComponent } from '@app/shared/components/text-modal/text-modal.component';

/** All that the press says about an event. */
@Component({
  selector: 'qz-event-pressreview-modal',
  imports: [TextModalComponent],
  template: `<qz-text-modal heading="performance.showpressreview" [text]="pressReview()" />`,
  styles: `
    /* Header and content are laid out by the modal. */
    qz-text-modal {
      display: contents;
    }
  `,
})
export class EventPressreviewModalComponent {
  /**
   * Set by name through the modal's `componentProps`, so a new name has to be changed at the
   * opener too.
   */
  readonly pressReview = input<Html>();
}
