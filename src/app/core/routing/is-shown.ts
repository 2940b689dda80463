import type { Signal } from '@angular/core';
import { ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { fromEvent, map, merge } from 'rxjs';

/**
 * Emits true when the page begins to appear, and false when it has gone. A swipe that is broken off begins to leave the
 * page, and doesn't.
 */
export function injectShown$(): Observable<boolean> {
  const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
  return merge(
    fromEvent(page, 'ionViewWillEnter').pipe(map(() => true)),
    fromEvent(page, 'ionViewDidLeave').pipe(map(() => false)),
  );
}

/**
 * Whether the user sees the page. Ionic keeps it alive below others. Its effects don't run meanwhile, and so this signal
 * never tells them of a return.
 */
export const injectIsShown = (): Signal<boolean> => toSignal(injectShown$(), { initialValue: true });
