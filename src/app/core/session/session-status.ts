import { Injectable, signal } from '@angular/core';

/** What became of the last request for a session. No action tells of its failure, so the store cannot. */
@Injectable({ providedIn: 'root' })
export class SessionStatus {
  readonly hasFailed = signal(false);
}
