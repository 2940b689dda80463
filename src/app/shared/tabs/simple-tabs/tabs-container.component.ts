/*
 * Turns the selected value into the index of the page that carries it, and the index into a shift
 * of the row. An effect tells the pages which of them is shown.
 */
import { Component, computed, contentChildren, effect, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TabComponent } from './tab.component';
import { TabsService } from './tabs.service';

/** The pages side by side, moved to the selected one. */
@Component({
  selector: 'qz-tabs-container',
  template: '<div [style.transform]="transform()"><ng-content /></div>',
  styles: `
    :host {
      display: block;
      flex: 1;
      min-height: 0;
      overflow: hidden;
    }

    div {
      display: flex;
      height: 100%;
      transition: transform 0.2s ease-in-out;
    }

    @media (prefers-reduced-motion: reduce) {
      div {
        transition: none;
      }
    }
  `,
})
export class TabsContainerComponent {
  private readonly selected = toSignal(inject(TabsService).selectedTab$);
  private readonly pages = contentChildren(TabComponent, { descendants: true });

  /** A value that no page carries leaves the row where it is. */
  private readonly position = linkedSignal<number, number>({
    // findIndex gives -1 when nothing matches; the previous index then stays, or 0 at the start.
    source: () => this.pages().findIndex((page) => page.value() === this.selected()),
    computation: (found, previous) => (found >= 0 ? found : (previous?.value ?? 0)),
  });
  /**
   * Index 2 gives translateX(-200%), two page widths, since a percentage refers to the div's own
   * width.
   */
  protected readonly transform = computed(() => `translateX(${-100 * this.position()}%)`);

  constructor() {
    effect(() => this.pages().forEach((page, index) => page.isShown.set(index === this.position())));
  }
}
