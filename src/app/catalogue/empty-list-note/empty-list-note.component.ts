import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Says that a list turned out empty. */
@Component({
  selector: 'qz-empty-list-note',
  imports: [TranslatePipe],
  template: `<p>{{ 'performance.list.noevents' | translate }}</p>`,
  styles: `
    :host {
      display: block;
      padding: 40px var(--qz-platform-spacing);
      text-align: center;
      text-wrap: balance;
    }
  `,
})
export class EmptyListNoteComponent {}
