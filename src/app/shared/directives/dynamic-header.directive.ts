import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  inject,
  input,
  numberAttribute,
  signal,
} from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/**
 * Lets a page header step back until the page has been scrolled. The directive only sets classes; what they look like
 * stands in `theme/dynamic-header.css`.
 */
@Directive({
  selector: '[qzDynamicHeader]',
  exportAs: 'qzDynamicHeader',
  host: {
    '[class.dynamic-header]': 'isActive() && !hideCompleteHeader()',
    '[class.full-dynamic-header]': 'isActive() && hideCompleteHeader()',
    '[class.transparent]': 'isActive() && transparent()',
    '[class.show-title]': 'isActive() && showTitle()',
    '[class.show-logo]': 'isActive() && showLogo()',
    '[class.shadow]': 'isActive() && (showShadow() || isScrolled())',
  },
})
export class DynamicHeaderDirective {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Selectors of the scrolling elements inside `scope`, the page. */
  readonly scrollContainer = input<string[]>([]);
  readonly scope = input<ElementRef<HTMLElement>>();
  /** How many pixels may be scrolled before the header comes forward. */
  readonly threshold = input(20, { transform: numberAttribute });
  readonly hideCompleteHeader = input(false, { transform: booleanAttribute });
  readonly showTitle = input(false, { transform: booleanAttribute });
  readonly showLogo = input(false, { transform: booleanAttribute });
  readonly showShadow = input(false, { transform: booleanAttribute });
  readonly transparent = input(false, { transform: booleanAttribute });
  readonly enabled = input(true, { transform: booleanAttribute });

  protected readonly isActive = computed(
    () => this.enabled() && !!this.saleschannelConfig().APP_CONFIG.directives?.dynamicHeader?.enabled,
  );
  protected readonly isScrolled = signal(false);

  private readonly scrollElements = new Map<string, HTMLElement>();

  constructor() {
    // A page may get other scrolling elements, for example when the user signs in.
    effect((onCleanup) => {
      const scope = this.scope()?.nativeElement;
      if (!scope || !this.isActive()) return;
      const end = new AbortController();
      onCleanup(() => end.abort());
      void this.trackScrolling(scope, this.scrollContainer(), end.signal);
    });
  }

  /** For a page that has just shown another of its scrolling elements. */
  refreshState(selector: string): void {
    const element = this.scrollElements.get(selector);
    if (element) this.isScrolled.set(element.scrollTop > this.threshold());
  }

  /** A page may show its content only after it has loaded something, so the elements get a second to appear. */
  private async trackScrolling(scope: HTMLElement, selectors: string[], signal: AbortSignal): Promise<void> {
    let missing: string | undefined;
    for (let tries = 0; tries < 10; tries++) {
      await new Promise((resolve) => setTimeout(resolve, 100));
      if (signal.aborted) return;
      missing = selectors.find((selector) => !scope.querySelector(selector));
      if (missing === undefined) break;
    }
    if (missing !== undefined) {
      console.warn(`Could not find content element with selector: ${missing}`);
      return;
    }
    for (const selector of selectors) {
      void this.track(selector, scope.querySelector<HTMLElement>(selector)!, signal);
    }
  }

  private async track(
    selector: string,
    element: HTMLElement | HTMLIonContentElement,
    signal: AbortSignal,
  ): Promise<void> {
    const scrollElement = 'getScrollElement' in element ? await element.getScrollElement() : element;
    this.scrollElements.set(selector, scrollElement);
    // The browser reports scrolling once a frame, and the signal repaints only when the answer changes.
    scrollElement.addEventListener('scroll', () => this.refreshState(selector), {
      passive: true,
      signal,
    });
  }
}
