import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, forkJoin, map, switchMap, tap } from 'rxjs';
import { MonitoringService } from '@app/core/monitoring/monitoring.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { injectText } from '@app/core/overlays/inject-text';
import { injectToastController } from '@app/core/overlays/overlay-controllers';
import type { PartnerStatusRecord } from '@app/core/records';
import { PartnerStatus } from '@app/core/records';
import { createRunAlone, filterNotNull } from '@app/core/streams';
import { toastOptions } from '../overlays/toast.actions';
import { MonitoringActions } from './monitoring.actions';

/** Warns before a booking when an organiser has technical trouble. */
@Injectable()
export class MonitoringEffects {
  private readonly actions$ = inject(Actions);
  private readonly monitoring = inject(MonitoringService);
  private readonly text = injectText();
  private readonly toastController = injectToastController();
  private readonly runAlone = createRunAlone();

  /** Only the events on the latest page count. A check that fails says nothing about the organisers. */
  readonly checkPartnerStatus$ = createEffect(() =>
    this.actions$.pipe(
      ofType(MonitoringActions.checkPartnerStatus),
      switchMap(({ partnerIds }) =>
        forkJoin([...new Set(partnerIds)].map((id) => this.monitoring.checkPartnerStatus$(id))).pipe(
          map((responses) =>
            responses.find(
              ({ status }) => status === PartnerStatus.ERROR || status === PartnerStatus.WARNING,
            ),
          ),
          filterNotNull(),
          map((response) => MonitoringActions.showPartnerWarning({ response })),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  readonly showPartnerWarning$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(MonitoringActions.showPartnerWarning),
        tap(({ response }) => void this.showWarning(response)),
      ),
    { dispatch: false },
  );

  /** Stays until the user has taken note of it, and is not repeated by every further event until then. */
  private showWarning({ status }: PartnerStatusRecord): Promise<void> {
    return this.runAlone(async () => {
      const controller = await this.toastController();
      const message = this.text(`monitoring.partner.status.${status}`);
      const toast = await controller.create(toastOptions(message, { duration: 0, buttons: ['Ok'] }));
      await answerOf(toast);
    });
  }
}
