import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, distinctUntilChanged, from, map, mergeMap, of, switchMap, take } from 'rxjs';
import { DeepLinkProvider } from '@app/community/deep-link.provider';
import type { DeepLinkData, User } from '@app/core/records';
import { AuthSelectors } from '../auth/auth.selectors';
import { DeepLinkActions } from './deep-link.actions';
import { linkActions } from './link-actions';

@Injectable()
export class DeepLinkEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly deepLinkProvider = inject(DeepLinkProvider);

  /** A newer link takes the place of one whose click is still being registered. */
  readonly handleDeepLinkData$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DeepLinkActions.handleDeepLinkData),
      map(({ deepLinkData }) => deepLinkData),
      // Until a link is acted on, reloaded content and a return to the foreground ask for it again.
      distinctUntilChanged(),
      concatLatestFrom(() => this.store.select(AuthSelectors.selectUser)),
      switchMap(([link, user]) => (link.isBranchLink && user ? this.registerClick$(link, user) : of(link))),
      map((deepLinkData) => DeepLinkActions.performDeepLinkDataActions({ deepLinkData })),
    ),
  );

  readonly performDeepLinkDataActions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(DeepLinkActions.performDeepLinkDataActions),
      mergeMap(({ deepLinkData }) => linkActions(deepLinkData)),
    ),
  );

  /** The link with the id of its click; without one when that fails, for the user wants to get on. */
  private registerClick$(link: DeepLinkData, user: User): Observable<DeepLinkData> {
    return from(this.deepLinkProvider.createLinkClick(link, user)).pipe(
      switchMap((click) => this.deepLinkProvider.registerLinkClick$(click)),
      take(1),
      map(({ id }) => ({ ...link, linkClickId: id })),
      catchError(() => of(link)),
    );
  }
}
