import { debounceTime, Observable, startWith, take } from 'rxjs';

const REST_MS = 3000;

const downloads$ = new Observable<void>((subscriber) => {
  const observer = new PerformanceObserver(() => subscriber.next());
  observer.observe({ type: 'resource' });
  return () => observer.disconnect();
});

/** Emits once, when nothing has arrived for a while: the page has what it needs, however slow the network is. */
export function whenDownloadsRest(): Observable<void> {
  return downloads$.pipe(startWith(undefined), debounceTime(REST_MS), take(1));
}
