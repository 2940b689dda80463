import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { answerOf } from '@app/core/overlays/answer-of';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventId, PerformanceId, Quota, QuotaId } from '@app/core/records';
import { PerformanceSelectors } from '@app/store/event-items/performance.selectors';
import { injectRead } from '@app/store/inject-read';
import { getUpdatedSelectedQuota, judgeQuotaChoice, quotaWithoutChoice } from './quota-eligibility';
import { QuotaSelectionComponent } from './quota-selection/quota-selection.component';

/** Finds out from which contingent of a performance the user books. */
@Injectable({ providedIn: 'root' })
export class QuotaService {
  private readonly read = injectRead();
  private readonly eventService = inject(EventService);
  private readonly modalController = inject(ModalController);

  readonly getUpdatedSelectedQuota = getUpdatedSelectedQuota;
  readonly judgeQuotaChoice = judgeQuotaChoice;

  fetchQuotas$(performanceId: PerformanceId): Observable<Quota[]> {
    return this.eventService.fetchQuotas$(performanceId).pipe(map(({ items }) => items));
  }

  /** Shows the quota sheet. Null says that there is nothing to book: no quota was chosen, and the regular seats are gone. */
  async chooseQuota(
    eventId: EventId,
    performanceId: PerformanceId,
    availableQuotas: Quota[],
  ): Promise<QuotaId | null> {
    const { nonQuotaSeatState, quotaSeatStates = [] } =
      this.read(PerformanceSelectors.selectPerformance(eventId, performanceId)) ?? {};
    const sheet = await this.modalController.create({
      component: QuotaSelectionComponent,
      componentProps: { nonQuotaSeatState, quotaSeatStates, availableQuotas },
      breakpoints: [0, 0.8],
      initialBreakpoint: 0.8,
      // The sheet has a fixed height, so the list has to end above the lower edge of the screen.
      expandToScroll: false,
    });
    const { data } = await answerOf<{ quotaId: QuotaId | null }>(sheet, 'onWillDismiss');
    return data ? data.quotaId : quotaWithoutChoice(nonQuotaSeatState);
  }
}
