/*
 * Turns the due date of an entry into a ticking text. The pipe emits the time left, the async pipe
 * hands each value to the template, and the box is drawn only while that value isn't negative. The
 * translation key depends on whether a full minute is left.
 */
import { AsyncPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PreOrder } from '@app/core/records';
import type { Countdown, CountdownUnit } from '@app/shared/pipes/countdown.pipe';
import { CountdownPipe } from '@app/shared/pipes/countdown.pipe';

/** How long a drawn entry can still be paid. */
@Component({
  selector: 'qz-lottery-countdown',
  imports: [AsyncPipe, CountdownPipe, TranslatePipe],
  template: `
    @if (preOrder()?.paymentDueDate | countdown: UNITS | async; as timeLeft) {
      @if (isRunning(timeLeft)) {
        <div role="timer">
          {{ 'lottery-cart.countdown.' + (timeLeft.minutes ? 'minutes' : 'seconds') | translate: timeLeft }}
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }

    div {
      padding: 8px var(--qz-platform-spacing);
      background: var(--ion-color-primary);
      color: var(--ion-color-primary-contrast);
      font-size: 0.875rem;
      font-variant-numeric: tabular-nums;
      font-weight: 500;
      text-align: center;
    }
  `,
})
export class LotteryCountdownComponent {
  readonly preOrder = input<PreOrder>();

  /**
   * Larger units are left out, so the minutes can exceed 59.
   */
  protected readonly UNITS: readonly CountdownUnit[] = ['minutes', 'seconds'];

  /**
   * One negative amount is enough to hide the box. Zero still counts as running, so the last
   * second shows 0 s.
   */
  protected isRunning(timeLeft: Countdown): boolean {
    return Object.values(timeLeft).every((amount) => amount >= 0);
  }
}
