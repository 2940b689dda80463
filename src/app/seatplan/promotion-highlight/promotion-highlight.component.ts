import { Component, input, output } from '@angular/core';

/** Follows. Names what the plan highlights, and ends it with a tap. */
@Component({ selector: 'qz-promotion-highlight', template: '' })
export class PromotionHighlightComponent {
  readonly label = input.required<string>();
  readonly qzRemoveHighlight = output();
}
