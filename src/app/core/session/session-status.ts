import { computed, Injectable, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, Subject, take } from 'rxjs';

/** What became of the latest request for a session. No action tells of its failure, so the store cannot. */
@Injectable({ providedIn: 'root' })
export class SessionStatus {
  readonly request = signal<'none' | 'running' | 'failed'>('none');
  readonly isRequested = computed(() => this.request() === 'running');
  readonly hasFailed = computed(() => this.request() === 'failed');

  /** Emits once, as soon as no request is running. */
  readonly settled$ = toObservable(this.request).pipe(
    // The stream lags behind the signal.
    filter(() => !this.isRequested()),
    take(1),
  );

  /** Calls that the back end has refused for want of a sign-in or a session. */
  readonly refusedCall$ = new Subject<void>();
}
