/*
 * Shows a heading and, while the lottery can be edited, a line of text with a button that emits
 * the entry. It withdraws nothing itself: whoever uses it has to listen to the output and act on
 * it.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PreOrder } from '@app/core/records';

/** Heads the tickets of an entry, and leads out of its lottery. */
@Component({
  selector: 'qz-lottery-cart-header',
  imports: [TranslatePipe],
  template: `
    <h2>{{ 'lottery-confirmation.summary.title' | translate }}</h2>
    @if (lotteryCanBeEdited()) {
      <p>
        {{ 'lottery-confirmation.summary.text' | translate }}&nbsp;
        @if (preOrder(); as preOrder) {
          <button type="button" (click)="qzLeaveLottery.emit(preOrder)">
            {{ 'lottery-confirmation.summary.cta' | translate }}
          </button>
        }
      </p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 16px;
      align-items: baseline;
      justify-content: space-between;
      padding-inline: var(--qz-platform-spacing);
    }

    p {
      margin: 0;
      font-size: 0.875rem;
    }

    button {
      min-height: 44px;
    }
  `,
  styleUrl: '../../shared/text-link.css',
})
export class LotteryCartHeaderComponent {
  /**
   * Without an entry the text stays but the button is missing, so the output never emits
   * undefined.
   */
  readonly preOrder = input<PreOrder>();
  /**
   * The transform lets a bare attribute in a template count as true.
   */
  readonly lotteryCanBeEdited = input(false, { transform: booleanAttribute });
  readonly qzLeaveLottery = output<PreOrder>();
}
