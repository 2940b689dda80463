/*
 * Draws a tab button for the swipeable set from a label and a ripple, with the host element itself
 * in the role of the tab. Its id, ARIA state and classes follow from its index and from two
 * streams of SuperTabsService, the configuration and the selected button. Enter and Space become
 * clicks on the host, so whatever listens for clicks serves the keyboard too.
 */
import { booleanAttribute, Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonRippleEffect } from '@ionic/angular/ion-ripple-effect';
import { RUNTIME } from '@app/core/platform/runtime';
import { SuperTabsService } from './super-tabs.service';

/**
 * Only the active button is in the tab order. Space would scroll the page by default, hence
 * preventDefault.
 */
@Component({
  selector: 'qz-super-tab-button',
  imports: [IonRippleEffect],
  template: `
    <span><ng-content /></span>
    <ion-ripple-effect type="unbounded" />
  `,
  styleUrl: './super-tab-button.component.css',
  host: {
    role: 'tab',
    class: 'ion-activatable',
    '[id]': 'superTabs.getButtonId(index())',
    '[tabIndex]': 'isActive() ? 0 : -1',
    '[attr.index]': 'index()',
    '[attr.aria-selected]': 'isActive()',
    '[attr.aria-disabled]': 'disabled()',
    '[class]': 'look()',
    '[class.active]': 'isActive()',
    '(keydown.enter)': 'element.click()',
    '(keydown.space)': 'element.click(); $event.preventDefault()',
  },
})
export class SuperTabButtonComponent {
  protected readonly superTabs = inject(SuperTabsService);
  private readonly platform = inject(RUNTIME).platform === 'ios' ? 'ios' : 'md';
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly disabled = input(false, { transform: booleanAttribute });

  /** Set by the toolbar. */
  readonly index = signal<number | undefined>(undefined);

  private readonly config = toSignal(this.superTabs.config$);
  private readonly selectedIndex = toSignal(this.superTabs.selectedButton$);

  /**
   * Both sides can be undefined at the start, and a button without an index must not count as
   * active then.
   */
  protected readonly isActive = computed(
    () => this.index() !== undefined && this.index() === this.selectedIndex(),
  );
  protected readonly look = computed(() => {
    const {
      width = 'full',
      tabBarLocation = 'bottom',
      alwaysShowTabBar,
    } = this.config()?.tabsButtonConfig ?? {};
    return [this.platform, width, tabBarLocation, alwaysShowTabBar ? 'always-show-tab-bar' : ''];
  });

  focus(): void {
    this.element.focus();
  }
}
