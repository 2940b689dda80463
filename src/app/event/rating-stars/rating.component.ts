import { booleanAttribute, Component, input, output } from '@angular/core';

/** Follows. */
@Component({ selector: 'qz-rating', template: '' })
export class RatingComponent {
  readonly rate = input(0);
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly resettable = input(false, { transform: booleanAttribute });
  readonly rateChange = output<number>();
}
