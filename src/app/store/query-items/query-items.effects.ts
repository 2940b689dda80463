import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of } from 'rxjs';
import { QueryItemProvider } from '@app/content/query-item.provider';
import { QueryItemActions } from './query-item.actions';

@Injectable()
export class QueryItemEffects {
  private readonly actions$ = inject(Actions);
  private readonly queryItemProvider = inject(QueryItemProvider);

  readonly fetchById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(QueryItemActions.fetchById),
      mergeMap(({ queryItemId }) =>
        this.queryItemProvider.fetchById$(queryItemId).pipe(
          map((queryItem) => QueryItemActions.fetchByIdSuccess({ queryItem })),
          catchError(() => of(QueryItemActions.fetchByIdError())),
        ),
      ),
    ),
  );
}
