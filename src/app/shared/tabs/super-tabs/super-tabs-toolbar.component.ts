/*
 * Shows a row of tab buttons with a moving indicator and turns the requests from the service into
 * two separate things: the index of the selected button, which goes back to the service, and the
 * place of the indicator. A request with `alignOnly`, as sent during a swipe, changes the second
 * alone. Clicks travel the other way, as an alignment for the indicator and a toolbar click for
 * the pages. The measured button sizes sit in a signal, from which the indicator and the scrolling
 * of the row follow.
 */
import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map } from 'rxjs';
import { moveTabFocus } from '../tab-focus';
import type { Span } from './geometry';
import { clampIndex, findIndicatorSpan } from './geometry';
import { smoothScroll } from './smooth-scroll';
import { SuperTabButtonComponent } from './super-tab-button.component';
import { SuperTabIndicatorComponent } from './super-tab-indicator.component';
import { SuperTabsService } from './super-tabs.service';

/** The row of buttons. It knows the pages only through the service, so it may stand in the page's header. */
@Component({
  selector: 'qz-super-tabs-toolbar',
  imports: [SuperTabIndicatorComponent],
  templateUrl: './super-tabs-toolbar.component.html',
  styleUrls: ['../toolbar-shadow.css', './super-tabs-toolbar.component.css'],
  host: {
    role: 'tablist',
    '[class]': 'colorClasses()',
    '[attr.scrollable]': 'scrollable()',
    '[attr.scrollablePadding]': 'scrollablePadding()',
    '(click)': 'clickButton($event.target)',
    '(keydown)': 'moveFocus($event)',
  },
})
export class SuperTabsToolbarComponent {
  private readonly superTabs = inject(SuperTabsService);

  readonly showIndicator = input(true, { transform: booleanAttribute });
  readonly position = input('top', { transform: (side?: 'top' | 'bottom' | '') => side || 'top' });
  readonly color = input<string>();
  readonly scrollable = input(false, { transform: booleanAttribute });
  /** Only an attribute, for the styles of a page. */
  readonly scrollablePadding = input(true, { transform: booleanAttribute });

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  private readonly buttons = contentChildren(SuperTabButtonComponent, { descendants: true });
  private readonly buttonSpans = signal<readonly Span[]>([]);

  private readonly config = toSignal(this.superTabs.config$);
  protected readonly look = computed(() => this.config()?.tabsButtonConfig);
  /**
   * Without a color there is no class, while an empty one falls back to primary: '' gives
   * `ion-color ion-color-primary`.
   */
  protected readonly colorClasses = computed(() => {
    const color = this.color();
    return color === undefined ? '' : `ion-color ion-color-${color || 'primary'}`;
  });

  private readonly requestedIndex = toSignal(
    this.superTabs.activeTab$.pipe(
      filter(({ alignOnly }) => !alignOnly),
      map(({ index }) => Math.round(index)),
    ),
    { initialValue: 0 },
  );
  /**
   * The request is kept as it was asked and clamped anew when the number of buttons changes, so a
   * tab that arrives late can still become the selected one.
   */
  private readonly activeTabIndex = computed(() => clampIndex(this.requestedIndex(), this.buttons().length));

  private readonly alignment = toSignal(
    this.superTabs.activeTab$.pipe(filter(({ align, alignOnly }) => !!align || !!alignOnly)),
    { initialValue: { index: 0, animate: false } },
  );
  /**
   * The scale is a factor on a width of 100 pixels, so a button 150 pixels wide gives 1.5. Without
   * `animate` the duration is 0. A configured duration of 0 is kept, and 300 steps in when there
   * is none.
   */
  protected readonly indicator = computed(() => {
    const { index, animate } = this.alignment();
    const span = findIndicatorSpan(this.buttonSpans(), clampIndex(index, this.buttonSpans().length));
    const duration = animate ? (this.config()?.transitionDuration ?? 300) : 0;
    return span && { ...span, scale: span.width / 100, duration };
  });

  private stopScrolling: () => void = () => undefined;

  constructor() {
    effect(() => this.superTabs.setSelectedButton(this.activeTabIndex()));
    effect(() => this.buttons().forEach((button, index) => button.index.set(index)));
    // The buttons are measured here, and never while the indicator follows a swipe.
    effect((onCleanup) => {
      const elements = this.buttons().map(({ element }) => element);
      const observer = new ResizeObserver(() =>
        this.buttonSpans.set(
          elements.map(({ offsetLeft, offsetWidth }) => ({ left: offsetLeft, width: offsetWidth })),
        ),
      );
      // Observing an element reports its size once at the start, which gives the first
      // measurement. The row is watched too, because its size can shift the buttons without
      // changing theirs.
      [this.row().nativeElement, ...elements].forEach((element) => observer.observe(element));
      // An observer left over from an earlier set of buttons would overwrite the spans with those
      // of the old elements.
      onCleanup(() => observer.disconnect());
    });
    effect(() => this.keepInView());
  }

  protected clickButton(target: EventTarget | null): void {
    // A click on something inside a button counts for that button. A click between the buttons
    // gives -1 and is dropped below.
    const index = this.buttons().findIndex(({ element }) => element.contains(target as Node));
    // A row that scrolls may have lost its active button from view: a tap on it counts as a choice.
    if (index < 0 || (index === this.activeTabIndex() && !this.scrollable())) return;
    // The pages may still be on their way, but the button answers at once.
    this.superTabs.setActiveTab({ index, align: true, animate: true });
    this.superTabs.toolbarButtonClick(index);
  }

  protected moveFocus(event: KeyboardEvent): void {
    moveTabFocus(event, this.buttons());
  }

  /** A row that scrolls follows the indicator and keeps it in the middle. */
  private keepInView(): void {
    const indicator = this.indicator();
    const row = this.row().nativeElement;
    if (!indicator || !this.scrollable()) return;
    const { left, width, duration } = indicator;
    // The scroll before has to end first, or two of them would pull the same row to different
    // places.
    this.stopScrolling();
    // The target puts the middle of the button on the middle of the row: left 300 and width 100 in
    // a row of 390 give 300 + 50 - 195 = 155.
    this.stopScrolling = smoothScroll(row, left + width / 2 - row.clientWidth / 2, { duration });
  }
}
