/*
 * Keeps the index of the active tab and passes it between the container of pages, the service and
 * the host page. Swipes come from the container, taps from the service and calls from the page
 * through `selectTab`. They all end in `showTab`, which stores the index, aligns the toolbar and
 * emits the change. The container may appear late or be replaced, and is then put on the stored
 * index.
 */
import type { OnInit } from '@angular/core';
import {
  Component,
  contentChild,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { SuperTabsConfig } from './super-tabs-config';
import { SuperTabsContainerComponent } from './super-tabs-container.component';
import { SuperTabsService } from './super-tabs.service';

export interface SuperTabChangeEvent {
  /** False when the user chose the tab that was already active. */
  changed: boolean;
  index: number;
}

/**
 * A tab set whose pages can be swiped. The toolbar may stand inside, at the `position` "top" or "bottom", or anywhere
 * else on a page that provides the `SuperTabsService`.
 */
@Component({
  selector: 'qz-super-tabs',
  template: `
    <ng-content select="[position=top]" />
    <ng-content />
    <ng-content select="[position=bottom]" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
  `,
})
export class SuperTabsComponent implements OnInit {
  private readonly superTabs = inject(SuperTabsService);
  private readonly destroyRef = inject(DestroyRef);

  readonly config = input<SuperTabsConfig>();
  readonly initialTabIndex = input(0);
  readonly tabChange = output<SuperTabChangeEvent>();

  private readonly container = contentChild(SuperTabsContainerComponent);
  private readonly activeIndex = signal(0);

  constructor() {
    effect(() => {
      const config = this.config();
      if (config) this.superTabs.config = config;
    });
    effect((onCleanup) => {
      const container = this.container();
      if (!container) return;
      // Untracked, because otherwise each change of the index would run this effect again, cutting
      // off the animation with a jump and renewing the subscriptions.
      untracked(() => container.setActiveTabIndex(this.activeIndex(), true, false));
      const swipe = container.selectedTabIndexChange.subscribe((index) =>
        this.superTabs.setActiveTab({ index, alignOnly: true }),
      );
      const swipeEnd = container.activeTabIndexChange.subscribe((index) => this.showTab(index));
      onCleanup(() => {
        swipe.unsubscribe();
        swipeEnd.unsubscribe();
      });
    });
  }

  ngOnInit(): void {
    // Inputs have no bound value yet in the constructor, so the first index is read here. Later
    // changes of `initialTabIndex` have no effect.
    this.activeIndex.set(this.initialTabIndex());
    this.superTabs.setActiveTab({ index: this.activeTabIndex, align: true, animate: false });
    // A tap on the toolbar may have come before the pages.
    this.superTabs.toolbarClick$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((index) => this.selectTab(index));
  }

  get activeTabIndex(): number {
    return this.activeIndex();
  }

  selectTab(index: number, animate = true, emit = true): void {
    // Written this way round, the check also turns away NaN, which `index < 0` would let through.
    if (!(index >= 0)) return;
    // Without a container the index is only stored, and the effect in the constructor applies it
    // once the container is there.
    this.container()?.setActiveTabIndex(index, true, animate);
    this.showTab(index, animate, emit);
  }

  private showTab(index: number, animate = true, emit = true): void {
    // Must be compared before the new index is stored, or `changed` would always be false.
    const changed = index !== this.activeTabIndex;
    this.activeIndex.set(index);
    this.superTabs.setActiveTab({ index, align: true, animate });
    if (emit) this.tabChange.emit({ changed, index });
  }
}
