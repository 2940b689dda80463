import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse, HttpEventType } from '@angular/common/http';
import { filter, throwError, timeout } from 'rxjs';

/**
 * Ends a request that nobody answers in time, as a browser does: `HttpTestingController` would wait for ever. This
 * needs a fake clock, as a real timeout would end during a later spec. A spec may fake the date alone, so this looks at
 * `setInterval`, with which RxJS measures time: a fake one has a `clock`.
 */
export const endLateRequests: HttpInterceptorFn = (request, next) =>
  request.timeout && 'clock' in setInterval
    ? next(request).pipe(
        filter(({ type }) => type !== HttpEventType.Sent),
        timeout({ first: request.timeout, with: () => throwError(() => lateAnswer(request.url)) }),
      )
    : next(request);

const lateAnswer = (url: string) => new HttpErrorResponse({ url, error: new ProgressEvent('timeout') });
