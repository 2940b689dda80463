import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Tells a screen reader what a search has found. Must be on the page before the answer, still without a `count`. */
@Component({
  selector: 'qz-result-count',
  imports: [TranslatePipe],
  template: `
    @if (count(); as number) {
      {{ 'search.count.' + (number === 1 ? 'singular' : 'plural') | translate: { number } }}
    } @else if (count() === 0) {
      {{ 'search.noresults' | translate }}
    }
  `,
  host: { class: 'for-screen-readers', role: 'status' },
})
export class ResultCountComponent {
  readonly count = input<number>();
}
