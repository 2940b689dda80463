/*
 * Draws a bar whose place, width and timing come from CSS variables, and whose edge comes from two
 * inputs. It is 100px wide and scales from its left end, so a scale of 0.8 makes it 80px; without
 * that variable the scale is 0 and nothing shows.
 */
import { Component, computed, input } from '@angular/core';

/** The bar that marks the active button. It only ever moves by a transform, so nothing is laid out anew. */
@Component({
  selector: 'qz-super-tab-indicator',
  template: '',
  styles: `
    :host {
      position: absolute;
      left: 0;
      width: 100px;
      height: var(--st-indicator-height, 2px);
      background: currentColor;
      transform: translateX(var(--st-indicator-position-x, 0)) scaleX(var(--st-indicator-scale-x, 0));
      transform-origin: left;
      transition: transform var(--st-indicator-transition-duration, 0.3s) cubic-bezier(0.4, 0, 0.2, 1);
      pointer-events: none;
    }

    @media (prefers-reduced-motion: reduce) {
      :host {
        transition: none;
      }
    }
  `,
  host: {
    '[style.top]': 'isAtTop() ? 0 : null',
    '[style.bottom]': 'isAtTop() ? null : 0',
  },
})
export class SuperTabIndicatorComponent {
  readonly toolbarPosition = input<'top' | 'bottom'>('top');
  readonly overridePosition = input<'top' | 'bottom'>();

  /**
   * Without an override the bar takes the opposite edge: its top for a toolbar at the bottom.
   */
  protected readonly isAtTop = computed(
    () => this.overridePosition() === 'top' || this.toolbarPosition() === 'bottom',
  );
}
