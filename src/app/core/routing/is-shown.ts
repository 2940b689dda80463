import type { Signal } from '@angular/core';
import { ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { fromEvent, map, merge } from 'rxjs';

/**
 * Emits true when the page has appeared, and false when it has gone. A swipe back that the user breaks off changes
 * nothing.
 */
export function injectShown$(): Observable<boolean> {
  const { nativeElement: page } = inject<ElementRef<HTMLElement>>(ElementRef);
  return merge(
    fromEvent(page, 'ionViewDidEnter').pipe(map(() => true)),
    fromEvent(page, 'ionViewDidLeave').pipe(map(() => false)),
  );
}

/** Whether the user sees the page. Ionic keeps it alive below others, and its effects hear of a return. */
export function injectIsShown(): Signal<boolean> {
  // Effects of a hidden page rest. They would miss that a computed signal has changed twice.
  const isShown = signal(true);
  injectShown$()
    .pipe(takeUntilDestroyed())
    .subscribe((value) => isShown.set(value));
  return isShown.asReadonly();
}
