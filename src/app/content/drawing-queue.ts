import type { Signal } from '@angular/core';
import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Subscriber } from 'rxjs';
import { concatMap, map, Observable, Subject } from 'rxjs';
import { nextTask } from '@app/core/streams';

/** Lets one part of a feed be drawn a frame, in the order of asking. A whole row at once would block a phone. */
@Injectable({ providedIn: 'root' })
export class DrawingQueue {
  private readonly waiting = new Subject<Subscriber<void>>();

  /** Emits once, when it is the subscriber's turn. A subscriber that has left by then takes no frame. */
  readonly turn$ = new Observable<void>((subscriber) => this.waiting.next(subscriber));

  constructor() {
    this.waiting.pipe(concatMap(giveTurn)).subscribe();
  }
}

/** Becomes true when the calling component has its turn. */
export function injectTurn(): Signal<boolean> {
  return toSignal(inject(DrawingQueue).turn$.pipe(map(() => true)), { initialValue: false });
}

async function giveTurn(subscriber: Subscriber<void>): Promise<void> {
  if (subscriber.closed) return;
  // Right after a frame, so that drawing and painting don't add up to one long task.
  await new Promise(requestAnimationFrame);
  await nextTask();
  subscriber.next();
  subscriber.complete();
}
