/*
 * Turns calls from a flow into actions for the store, which holds the steps, the active index and
 * the header's visibility; the provider keeps no state of its own.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { ProgressBubble } from '@app/store/progress-indicator/progress-indicator.actions';
import { ProgressIndicatorActions } from '@app/store/progress-indicator/progress-indicator.actions';
import { ProgressIndicatorSelectors } from '@app/store/progress-indicator/progress-indicator.selectors';

/** How far a page scrolls, in px, before its header shows. */
const HEADER_THRESHOLD = 25;

/** Sets up and moves the step indicator of a flow with several steps. */
@Injectable({ providedIn: 'root' })
export class ProgressProvider {
  private readonly store = inject(Store);

  init(bubbles: ProgressBubble[], activeIndex = 0): void {
    this.store.dispatch(ProgressIndicatorActions.init({ bubbles, activeIndex }));
  }

  /**
   * Carries the index only, so the steps must have been set through `init` before.
   */
  update(activeIndex: number): void {
    this.store.dispatch(ProgressIndicatorActions.update({ activeIndex }));
  }

  async toggleHeader({ scrollTop }: { scrollTop: number }): Promise<void> {
    // Takes the current state once and ends the subscription.
    const isShown = await firstValueFrom(this.store.select(ProgressIndicatorSelectors.selectShowHeader));
    // At exactly 25 neither comparison holds, so the header stays as it is: hidden, it shows from
    // above 25; shown, it hides from below.
    if (isShown ? scrollTop < HEADER_THRESHOLD : scrollTop > HEADER_THRESHOLD) {
      this.store.dispatch(ProgressIndicatorActions.toggleHeader({ show: !isShown }));
    }
  }
}
