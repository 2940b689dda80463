import { booleanAttribute, Component, ElementRef, inject, input, signal } from '@angular/core';
import { SuperTabsService } from './super-tabs.service';

/** One page of a swipeable tab set. */
@Component({
  selector: 'qz-super-tab',
  template: '<ng-content />',
  host: {
    role: 'tabpanel',
    '[attr.aria-labelledby]': 'superTabs.getButtonId(index())',
    '[class.no-scroll]': 'noScroll()',
    '[inert]': '!isActive()',
  },
})
export class SuperTabComponent {
  protected readonly superTabs = inject(SuperTabsService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** For a tab whose content scrolls by itself. */
  readonly noScroll = input(false, { transform: booleanAttribute });

  /** Set by the container, like `isActive`. */
  readonly index = signal<number | undefined>(undefined);
  readonly isActive = signal(false);

  /** The element that scrolls this tab's content. */
  async getRootScrollableEl(): Promise<HTMLElement | undefined> {
    const element = this.noScroll() ? undefined : this.element;
    if (element && element.scrollHeight > element.clientHeight) return element;
    return (await this.element.querySelector('ion-content')?.getScrollElement()) ?? element;
  }
}
