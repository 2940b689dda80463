/*
 * A page as wide and high as its container, inert until the container's effect marks it as shown,
 * so that focus skips the links of pages out of sight.
 */
import { Component, inject, input, signal } from '@angular/core';
import { TabsService } from './tabs.service';

@Component({
  selector: 'qz-tab',
  template: '<ng-content />',
  styles: `
    :host {
      display: block;
      flex: none;
      width: 100%;
      height: 100%;
      contain: content;
    }
  `,
  host: {
    role: 'tabpanel',
    '[attr.aria-labelledby]': 'tabs.getButtonId(value())',
    '[inert]': '!isShown()',
  },
})
export class TabComponent {
  protected readonly tabs = inject(TabsService);

  readonly value = input<string>();

  /** Set by the container. */
  readonly isShown = signal(false);
}
