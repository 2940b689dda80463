import { createAction, props } from '@ngrx/store';

/** The first action of all: everything that device storage holds, by storage key and as stored. */
export const initAction = createAction('INIT', props<Record<string, unknown>>());

/** For effects that have to answer and have nothing to say. */
export const noopAction = createAction('[Noop] Action');
