import type { HttpErrorResponse } from '@angular/common/http';
import type { MonoTypeOperatorFunction } from 'rxjs';
import { retry, throwError, timer } from 'rxjs';
import { apiErrorOf, isRefusal, isTurnedDown } from '@app/core/errors/error.provider';
import { ErrorContext } from '@app/core/records';
import { injectKnownKey } from '@app/shared/pipes/known.pipe';

/** A gateway that has too much to do. Orders are not kept for later, but all other calls can be made again. */
export const isOverrun = (error: unknown): boolean => (error as HttpErrorResponse).status === 429;

/**
 * Tells a refusal of what is to be paid from a failure after which it may have gone through. An accident at the back end
 * counts as a refusal only with a reason that the app has words for: anything else may be the name of the accident.
 */
export function injectIsRefused(): (error: unknown) => boolean {
  const known = injectKnownKey();
  return (error) => {
    const { errorStatusLabel } = apiErrorOf(error);
    // Some back ends answer with 400 after an accident, too, and only its name tells.
    if (isTurnedDown(error)) return !isOverrun(error) && (!errorStatusLabel || isRefusal(error));
    return (
      isRefusal(error) &&
      [ErrorContext.PAYMENT, ErrorContext.GENERIC].some((context) => known(context + errorStatusLabel))
    );
  };
}

/** Repeats a call about a payment until it is answered: a refusal is an answer. */
export function injectRetryUnlessRefused(): <Answer>(options: {
  count?: number;
  delay: number;
}) => MonoTypeOperatorFunction<Answer> {
  const isRefused = injectIsRefused();
  return ({ count, delay }) =>
    retry({
      count,
      delay: (error) => (isRefused(error) ? throwError(() => error as unknown) : timer(delay)),
    });
}
