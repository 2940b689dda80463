/*
 * Drives the header through the provider and reads the outcome from the store.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { ProgressIndicatorSelectors } from '@app/store/progress-indicator/progress-indicator.selectors';
import { provideTestApp } from '@testing/app';
import { ProgressProvider } from './progress.provider';

it('shows the header above the threshold and hides it below, but leaves it alone right at it', async () => {
  TestBed.configureTestingModule({
    providers: [provideTestApp()],
  });
  const isShown = TestBed.inject(Store).selectSignal(ProgressIndicatorSelectors.selectShowHeader);
  const progress = TestBed.inject(ProgressProvider);

  // The steps build on each other, as each starts from the state the last one left. That is why 25
  // appears twice: first the header is still hidden, then it is shown.
  for (const [scrollTop, expected] of [
    [25, false],
    [30, true],
    [25, true],
    [24, false],
  ] as const) {
    await progress.toggleHeader({ scrollTop });
    expect(isShown(), `scrolled to ${scrollTop}`).toBe(expected);
  }
});
