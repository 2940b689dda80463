/*
 * Turns the NgRx action stream into a signal of why a list has nothing to show. The latest
 * matching action decides the value, and `isOwn` leaves out actions that concern another request.
 */
import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { filter, map } from 'rxjs';
import type { ContentState } from './content-state.component';

/** Why there is nothing to show, as the latest request for it tells. */
export function injectFetchState<
  Start extends ActionCreator,
  Success extends ActionCreator,
  Failure extends ActionCreator,
>(
  start: Start,
  success: Success,
  error: Failure,
  isOwn: (action: ReturnType<Start | Success | Failure>) => boolean = () => true,
): Signal<ContentState> {
  // Keyed by the action's type string, so the three creators must have different types.
  const states: Record<string, ContentState> = {
    [start.type]: 'loading',
    [success.type]: 'empty',
    [error.type]: 'failed',
  };
  const state$ = inject(Actions).pipe(
    ofType(start, success, error),
    filter(isOwn),
    map((action) => states[(action as Action).type]),
  );
  // Reads "loading" until a first matching action arrives.
  return toSignal(state$, { initialValue: 'loading' });
}
