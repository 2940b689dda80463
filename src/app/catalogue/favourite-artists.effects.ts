/*
 * Turns actions about artists into calls of the ProfileProvider, and their outcome into success or
 * error actions for the store. The operator that joins an action to its call decides what happens
 * when calls overlap: a new search replaces the old one, additions queue up, and removals run side
 * by side. Errors are caught inside the inner stream, so a failed call doesn't end the stream that
 * waits for the next action. Additions and removals pass through inBatches() first, each with a
 * batch of its own.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { OperatorFunction } from 'rxjs';
import {
  buffer,
  catchError,
  concatMap,
  debounceTime,
  map,
  mergeMap,
  of,
  retry,
  switchMap,
  takeUntil,
} from 'rxjs';
import { ProfileProvider } from '@app/account/profile.provider';
import { pauseAfter$ } from '@app/core/streams/pause-after';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ProfileActions } from '@app/store/user/profile.actions';

/** The search for artists, and the customer's favourites among them. */
@Injectable()
export class FavouriteArtistsEffects {
  private readonly actions$ = inject(Actions);
  private readonly profileProvider = inject(ProfileProvider);

  /** An answer that comes after the search has been cleared would fill the list again. */
  readonly searchArtist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.searchArtist),
      switchMap(({ name }) =>
        this.profileProvider.searchArtist$(name).pipe(
          map((artists) => ProfileActions.searchArtistSuccess({ artists })),
          catchError(() => of(ProfileActions.searchArtistError())),
          takeUntil(this.actions$.pipe(ofType(ProfileActions.clearArtistSearch))),
        ),
      ),
    ),
  );

  /** Tried several times: only the start of a session asks for the artists, and no page says that they are missing. */
  readonly fetchFavouriteArtists$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.fetchFavouriteArtists),
      mergeMap(() =>
        this.profileProvider.fetchFavouriteArtists$().pipe(
          retry({ count: 3, delay: (_, failures) => pauseAfter$(failures) }),
          map((artists) => ProfileActions.fetchFavouriteArtistsSuccess({ artists })),
          catchError(() => of(ProfileActions.fetchFavouriteArtistsError())),
        ),
      ),
    ),
  );

  /**
   * concatMap holds a finished batch back until the call before it has ended, so the answers, each
   * a list of artists, arrive in the order of the batches. A failure yields two actions: the error
   * with the names of this batch, then the alert. The next batch is sent all the same.
   */
  readonly addArtist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.addArtist),
      map(({ name }) => name),
      inBatches(),
      concatMap((names) =>
        this.profileProvider.addArtist$({ names }).pipe(
          map((artists) => ProfileActions.addArtistSuccess({ artists })),
          catchError(() => [ProfileActions.addArtistError({ names }), showArtistError('add')]),
        ),
      ),
    ),
  );

  /**
   * mergeMap sends a batch at once, even while an earlier removal is open, so answers can overtake
   * each other. Whoever handles removeArtistSuccess can't take the latest answer for the newest
   * state.
   */
  readonly removeArtist$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ProfileActions.removeArtist),
      map(({ name }) => name),
      inBatches(),
      mergeMap((names) =>
        this.profileProvider.removeArtist$(names).pipe(
          map((artists) => ProfileActions.removeArtistSuccess({ artists })),
          catchError(() => [ProfileActions.removeArtistError({ names }), showArtistError('remove')]),
        ),
      ),
    ),
  );
}

/** Artists are often tapped one after the other: a second of quiet ends a batch. */
function inBatches<T>(): OperatorFunction<T, T[]> {
  // Names at 0, 900 and 1800 ms leave as one array at 2800 ms. The source is subscribed twice,
  // once for the values and once for the quiet, so it has to be a shared stream such as Actions.
  // Duplicates stay in the batch.
  return (values$) => values$.pipe(buffer(values$.pipe(debounceTime(1000))));
}

/**
 * Builds the action without dispatching it; the effect emits it. The change picks the translation
 * keys, for example 'favourite-artists.error.add.title'.
 */
const showArtistError = (change: 'add' | 'remove'): Action =>
  AlertActions.create({
    options: {
      header: `favourite-artists.error.${change}.title`,
      subHeader: `favourite-artists.error.${change}.subtitle`,
      buttons: [{ text: 'OK', role: 'cancel' }],
    },
  });
