/*
 * Turns navigation actions into calls to Ionic's NavController, which animates forward and back
 * differently. The effect sends nothing to the store: tap passes the action on, and dispatching it
 * again would navigate without end.
 */
import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { tap } from 'rxjs';
import { RouterActions } from './router.actions';

@Injectable()
export class RouterEffects {
  private readonly actions$ = inject(Actions);
  private readonly navController = inject(NavController);

  /** Waits for no navigation, so that one that fails cannot end the effect. */
  readonly navigate$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(RouterActions.navigate),
        tap(({ commands, extras }) => {
          // Only 'back' leads to navigateBack; a missing direction or another one goes forward.
          void (extras.animationDirection === 'back'
            ? this.navController.navigateBack(commands, extras)
            : this.navController.navigateForward(commands, extras));
        }),
      ),
    { dispatch: false },
  );
}
