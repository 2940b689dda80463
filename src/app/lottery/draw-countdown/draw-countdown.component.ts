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
        <dl role="timer">
          @for (unit of unitsOf(timeLeft); track unit) {
            <div>
              <dt>{{ 'lottery-confirmation.countdown.' + unit | translate }}</dt>
              <dd>{{ ('' + timeLeft[unit]).padStart(2, '0') }}</dd>
            </div>
          }
        </dl>
        <p>{{ 'lottery-confirmation.countdown.closing' | translate }}</p>
      }
    }
  `,
  styles: `
    dl {
      display: flex;
      gap: 24px;
      justify-content: center;
      margin: 16px 0 8px;
    }

    div {
      display: flex;
      flex-direction: column-reverse;
      min-width: 4rem;
    }

    dt {
      font-size: 0.75rem;
    }

    dd {
      margin: 0;
      font-size: 2.25rem;
      font-weight: 700;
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
    return this.UNITS.every((unit) => (timeLeft[unit] ?? 0) >= 0);
  }

  /** Seconds only matter on the last day. */
  protected unitsOf({ days }: Countdown): readonly CountdownUnit[] {
    return days ? this.UNITS.slice(0, -1) : this.UNITS.slice(1);
  }
}
