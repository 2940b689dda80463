import type { HttpInterceptorFn } from '@angular/common/http';
import { HttpErrorResponse, HttpEventType } from '@angular/common/http';
import { filter, throwError, timeout } from 'rxjs';

/**
 * Ends a request that nobody answers in time, as a browser does; `HttpTestingController` would wait for ever. Only a fake
 * clock runs that far: a real one would meet the specs that come later. A spec may fake the date alone, so this looks at
 * the timer that RxJS measures with; a faked one holds its `clock`.
 */
export const endLateRequests: HttpInterceptorFn = (request, next) =>
  request.timeout && 'clock' in setInterval
    ? next(request).pipe(
        filter(({ type }) => type !== HttpEventType.Sent),
        timeout({ first: request.timeout, with: () => throwError(() => lateAnswer(request.url)) }),
      )
    : next(request);

const lateAnswer = (url: string) => new HttpErrorResponse({ url, error: new ProgressEvent('timeout') });
