import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse, HttpEventType } from '@angular/common/http';
import { filter, throwError, timeout } from 'rxjs';
import { vi } from 'vitest';

/**
 * Ends a request that nobody answers in time, as a browser does; `HttpTestingController` would wait for ever. Only a fake
 * clock runs that far: a real one would meet the specs that come later.
 */
export const endLateRequests: HttpInterceptorFn = (request, next) =>
  request.timeout && vi.isFakeTimers()
    ? next(request).pipe(
        filter(({ type }) => type !== HttpEventType.Sent),
        timeout({ first: request.timeout, with: () => throwError(() => lateAnswer(request.url)) }),
      )
    : next(request);

const lateAnswer = (url: string) => new HttpErrorResponse({ url, error: new ProgressEvent('timeout') });
