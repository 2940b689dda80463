import {
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { followDrag } from './follow-drag';
import { clampIndex, findNextTab, isInSideMenuZone } from './geometry';
import { prefersReducedMotion, smoothScroll } from './smooth-scroll';
import { SuperTabComponent } from './super-tab.component';
import type { SuperTabsSettings } from './super-tabs-config';
import { SuperTabsService } from './super-tabs.service';

/** The pages of a tab set side by side. A swipe scrolls the row; the browser itself only scrolls up and down. */
@Component({
  selector: 'qz-super-tabs-container',
  template: '<ng-content />',
  styleUrl: './super-tabs-container.component.css',
  encapsulation: ViewEncapsulation.None,
})
export class SuperTabsContainerComponent {
  private readonly superTabs = inject(SuperTabsService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly swipeEnabled = input(true, { transform: booleanAttribute });
  /** Selecting the active tab again brings its content back to the top. */
  readonly autoScrollTop = input(false, { transform: booleanAttribute });
  /** The tab that a swipe led to. */
  readonly activeTabIndexChange = output<number>();
  /** Where the pages are during a swipe, as a fraction of tabs. */
  readonly selectedTabIndexChange = output<number>();

  private readonly tabs = contentChildren(SuperTabComponent);
  private readonly requestedTabIndex = signal(0);
  private readonly activeTabIndex = computed(() => clampIndex(this.requestedTabIndex(), this.tabs().length));

  private width = 0;
  private selectedTabIndex = 0;
  private swipe?: AbortController;
  private stopScrolling: () => void = () => undefined;

  constructor() {
    // Listens directly on the element, so that touch moves don't trigger Angular's change detection.
    this.element.addEventListener('touchstart', (event) => this.startSwipe(event), { passive: true });
    inject(DestroyRef).onDestroy(() => this.swipe?.abort());

    effect(() =>
      this.tabs().forEach((tab, index) => {
        tab.index.set(index);
        tab.isActive.set(index === this.activeTabIndex());
      }),
    );

    // An observer reports once at its start and then whenever the size changes: after a rotation of the device, and
    // when a page comes back that was hidden. New tabs get a new one.
    effect((onCleanup) => {
      this.tabs();
      const observer = new ResizeObserver(() => this.reindexTabs());
      observer.observe(this.element);
      onCleanup(() => observer.disconnect());
    });
  }

  setActiveTabIndex(index: number, move = true, animate = true): void {
    if (this.autoScrollTop() && index === this.activeTabIndex()) void this.scrollToTop(index);
    this.requestedTabIndex.set(index);
    if (move) this.moveContainerByIndex(index, animate);
  }

  moveContainerByIndex(index: number, animate: boolean): void {
    const { transitionDuration, nativeSmoothScroll } = this.superTabs.config ?? {};
    this.stopScrolling();
    this.stopScrolling = smoothScroll(this.element, index * this.width, {
      duration: animate ? transitionDuration : 0,
      native: nativeSmoothScroll,
    });
  }

  /** Measures the pages and puts the active one in its place. */
  reindexTabs(): void {
    // To a fraction of a pixel, and whatever transforms the page is under.
    this.width = parseFloat(getComputedStyle(this.element).width) || 0;
    this.moveContainerByIndex(this.activeTabIndex(), false);
  }

  private async scrollToTop(index: number): Promise<void> {
    const element = await this.tabs()[index]?.getRootScrollableEl();
    element?.scrollTo({ top: 0, behavior: prefersReducedMotion() ? 'instant' : 'smooth' });
  }

  private startSwipe(event: TouchEvent): void {
    if (event.touches.length > 1) return;
    this.swipe?.abort();
    const { config } = this.superTabs;
    if (!config || !this.maySwipe(event, config)) return;
    // In pages, since the device may be turned on the way.
    let origin = 0;
    this.swipe = followDrag(this.element, event, config, {
      start: () => {
        this.stopScrolling();
        origin = this.element.scrollLeft / this.width;
      },
      move: (distance) => this.followFinger(origin * this.width - distance),
      end: (distance, duration) => this.endSwipe(distance, duration < config.shortSwipeDuration),
    });
  }

  private maySwipe({ target, touches }: TouchEvent, config: SuperTabsSettings): boolean {
    const isAvoided =
      config.avoidElements && !!(target as Element).closest('[avoid-super-tabs]:not([avoid-super-tabs=""])');
    return this.swipeEnabled() && !isAvoided && !isInSideMenuZone(touches[0].clientX, this.width, config);
  }

  private followFinger(left: number): void {
    const position = Math.max(0, Math.min(left, this.width * (this.tabs().length - 1)));
    const index = Math.round((100 * position) / this.width) / 100;
    this.element.scrollLeft = position;
    if (index !== this.selectedTabIndex) this.selectedTabIndexChange.emit(index);
    this.selectedTabIndex = index;
  }

  private endSwipe(distance: number, isShort: boolean): void {
    const activeIndex = this.activeTabIndex();
    const position = this.element.scrollLeft / this.width;
    const index = findNextTab({ activeIndex, position, distance, isShort }, this.tabs().length);
    this.requestedTabIndex.set(index);
    this.activeTabIndexChange.emit(index);
    this.moveContainerByIndex(index, true);
  }
}
