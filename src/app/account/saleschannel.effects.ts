/*
 * Answers each request for a legal text or the FAQs with a call of SaleschannelService, and turns
 * its outcome into a success or an error action. Errors are caught inside the inner stream: caught
 * further out, the first one would end the effect, and later actions would go unanswered.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of, switchMap } from 'rxjs';
import { SaleschannelActions } from '@app/store/saleschannel/saleschannel.actions';
import { SaleschannelService } from './saleschannel.service';

/** Fetches the edition's texts anew whenever one is opened. */
@Injectable()
export class SaleschannelEffects {
  private readonly actions$ = inject(Actions);
  private readonly saleschannelService = inject(SaleschannelService);

  /** Terms and privacy policy may be asked for at the same time. */
  readonly fetchLegalText$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SaleschannelActions.fetchLegalText),
      mergeMap(({ legalTextType }) =>
        this.saleschannelService.fetchLegalText$(legalTextType).pipe(
          map((legalText) => SaleschannelActions.fetchLegalTextSuccess({ legalTextType, legalText })),
          catchError(() => of(SaleschannelActions.fetchLegalTextError({ legalTextType }))),
        ),
      ),
    ),
  );

  /**
   * One list serves everyone who asks, so switchMap may drop a call that is still running. The
   * legal texts need mergeMap instead, or the second type would cancel the first.
   */
  readonly fetchFAQs$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SaleschannelActions.fetchFAQs),
      switchMap(() =>
        this.saleschannelService.fetchFAQs$().pipe(
          map((faqs) => SaleschannelActions.fetchFAQsSuccess({ faqs })),
          catchError(() => of(SaleschannelActions.fetchFAQsError())),
        ),
      ),
    ),
  );
}
