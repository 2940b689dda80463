import type { Signal } from '@angular/core';
import { ApplicationRef, ErrorHandler, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Subscriber } from 'rxjs';
import { concatMap, map, Observable, Subject } from 'rxjs';
import { nextTask } from '@app/core/streams';

/** Draws a feed part by part, one in each frame, in the order of asking. A whole row at once would block a phone. */
@Injectable({ providedIn: 'root' })
export class DrawingQueue {
  private readonly application = inject(ApplicationRef);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly waiting = new Subject<Subscriber<void>>();

  /** Emits once, when it is the subscriber's turn. A subscriber that has left by then takes no frame. */
  readonly turn$ = new Observable<void>((subscriber) => this.waiting.next(subscriber));

  constructor() {
    // A card that fails to render must not end the queue.
    const report = (error: unknown) => this.errorHandler.handleError(error);
    this.waiting.pipe(concatMap((subscriber) => this.giveTurn(subscriber).catch(report))).subscribe();
  }

  private async giveTurn(subscriber: Subscriber<void>): Promise<void> {
    if (subscriber.closed) return;
    await new Promise(requestAnimationFrame);
    await nextTask();
    if (subscriber.closed) return;
    subscriber.next();
    subscriber.complete();
    // Left to itself, Angular may render in the next frame, where it adds up with layout and paint to one long task.
    this.application.tick();
  }
}

/** Becomes true when the calling component has its turn. */
export function injectTurn(): Signal<boolean> {
  return toSignal(inject(DrawingQueue).turn$.pipe(map(() => true)), { initialValue: false });
}
