import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, takeUntil, timer } from 'rxjs';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { renewOn } from '@app/core/streams';
import { injectRetryUnlessRefused } from './payment-refusal';

const PAUSE_MS = 2000;
/** An order that could not go on for so long is left to the back end. */
const LONGEST_MS = 900_000;

/**
 * Repeats a call that tells the back end what the customer has agreed to, at their bank, in a wallet or at PayPal. The
 * order waits for it, even after its progress was closed. The answer is ignored: a refusal may only mean that an earlier
 * call has arrived, and the order's progress knows.
 */
export function injectInsist(): (call$: Observable<unknown>) => void {
  const { stateChanges$ } = inject(AppShellPort);
  const retryUnlessRefused = injectRetryUnlessRefused();
  return (call$) => {
    call$
      .pipe(
        retryUnlessRefused({ delay: PAUSE_MS }),
        // A phone that sleeps cuts requests off, and some of them never fail.
        renewOn(stateChanges$.pipe(filter(({ isActive }) => isActive))),
        takeUntil(timer(LONGEST_MS)),
      )
      .subscribe({ error: () => undefined });
  };
}
