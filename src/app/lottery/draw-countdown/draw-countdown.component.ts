/*
 * Shows the time left until a given moment as three cells, and nothing once that moment has
 * passed. The date and the list of units go through the countdown pipe, whose latest value decides
 * in the template whether the cells appear and which ones. Until there is a first value, the block
 * stays empty.
 */
import { AsyncPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { IsoDate } from '@app/core/records';
import type { Countdown, CountdownUnit } from '@app/shared/pipes/countdown.pipe';
import { CountdownPipe } from '@app/shared/pipes/countdown.pipe';

/** How long it is until the draw. */
@Component({
  selector: 'qz-draw-countdown',
  imports: [AsyncPipe, CountdownPipe, TranslatePipe],
  template: `
    @if (processingDate() | countdown: UNITS | async; as timeLeft) {
      @if (isRunning(timeLeft)) {
        <div class="cells" role="timer">
          @for (unit of unitsOf(timeLeft); track unit) {
            <span>
              <strong>{{ ('' + timeLeft[unit]).padStart(2, '0') }}</strong>
              {{ 'lottery-confirmation.countdown.' + unit | translate }}
            </span>
          }
        </div>
        <p>{{ 'lottery-confirmation.countdown.closing' | translate }}</p>
      }
    }
  `,
  styles: `
    .cells {
      display: flex;
      gap: 24px;
      justify-content: center;
      margin: 16px 0 8px;
    }

    span {
      min-width: 4rem;
      font-size: 0.75rem;
    }

    strong {
      display: block;
      font-size: 2.25rem;
      font-variant-numeric: tabular-nums;
      line-height: 1.2;
    }

    p {
      margin: 0;
      font-size: 0.875rem;
      font-weight: 500;
    }
  `,
})
export class DrawCountdownComponent {
  readonly processingDate = input<IsoDate>();

  protected readonly UNITS: readonly CountdownUnit[] = ['days', 'hours', 'minutes', 'seconds'];

  protected isRunning(timeLeft: Countdown): boolean {
    // A unit that is absent counts as 0, so 0 hours, 0 minutes and 5 seconds still run. A single
    // negative unit hides the cells and the closing line.
    return this.UNITS.every((unit) => (timeLeft[unit] ?? 0) >= 0);
  }

  /** Seconds only matter on the last day. */
  protected unitsOf({ days }: Countdown): readonly CountdownUnit[] {
    // With 2 days left the cells are days, hours and minutes; with 0 or no days they are hours,
    // minutes and seconds.
    return days ? this.UNITS.slice(0, -1) : this.UNITS.slice(1);
  }
}
