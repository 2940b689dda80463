import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Says that a list turned out empty. */
@Component({
  selector: 'qz-empty-list-note',
  imports: [TranslatePipe],
  template: `<p>{{ text() | translate }}</p>`,
  styles: `
    :host {
      display: block;
      padding: 40px var(--qz-platform-spacing);
      text-align: center;
      text-wrap: balance;
    }
  `,
})
export class EmptyListNoteComponent {
  /** A translation key. */
  readonly text = input('performance.list.noevents');
}
