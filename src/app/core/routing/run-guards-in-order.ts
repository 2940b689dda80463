import type { Type } from '@angular/core';
import { inject, Injector } from '@angular/core';
import type { CanActivate, CanActivateFn } from '@angular/router';
import { concatMap, first, from, isObservable } from 'rxjs';

/**
 * One guard out of several that build on each other. A guard is asked only after the one before it has agreed: loading
 * a user's lottery entry makes no sense before the sign-in.
 */
export function runGuardsInOrder(guards: [Type<CanActivate>, ...Type<CanActivate>[]]): CanActivateFn {
  return (route, state) => {
    const injector = inject(Injector);
    return from(guards).pipe(
      concatMap((guard) => {
        const answer = injector.get(guard).canActivate(route, state);
        return (isObservable(answer) ? answer : from(Promise.resolve(answer))).pipe(first());
      }),
      first((answer) => answer !== true, true),
    );
  };
}
