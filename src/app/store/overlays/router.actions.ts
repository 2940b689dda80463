/*
 * Describes a navigation as an action; the extras default to an empty object, so RouterEffects can
 * read them unchecked.
 */
import { createAction } from '@ngrx/store';
import type { RouteCommands, RouteExtras } from '@app/core/records';

export const RouterActions = {
  navigate: createAction('[Router] Navigate', (commands: RouteCommands, extras: RouteExtras = {}) => ({
    commands,
    extras,
  })),
};
