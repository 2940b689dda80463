import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { PreOrder } from '@app/core/records';
import { injectFetchEvent } from '@app/store/event-items/inject-fetch-event';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { injectEntryRequests } from './inject-entry-requests';

const TEXTS = 'lottery-confirmation.alert.leave-lottery.';

/** Withdraws an entry, once its owner has confirmed that. */
@Injectable({ providedIn: 'root' })
export class LeaveLotteryService {
  private readonly store = inject(Store);
  private readonly fetchEvent = injectFetchEvent();
  private readonly alerts = inject(AlertService);
  private readonly whileLoading = injectWhileLoading();
  private readonly requests = injectEntryRequests();

  /** True once the back end has forgotten the entry. */
  async leaveLottery(preOrder: PreOrder): Promise<boolean> {
    const { id, eventId, performanceId } = preOrder;
    if (!id || !eventId || !performanceId) return false;
    const isSure = await this.alerts.confirm({
      header: `${TEXTS}header`,
      message: `${TEXTS}message`,
      no: `${TEXTS}cancel`,
      yes: `${TEXTS}confirm`,
    });
    if (!isSure) return false;

    const left = await this.whileLoading(this.requests.delete(preOrder));
    if (!left) {
      // It may have been left all the same, here or on another device.
      this.store.dispatch(PreOrdersActions.fetchPreOrder({ id }));
      if (left === undefined) {
        void this.alerts.show({ header: 'Error', message: 'Please try again later.', buttons: ['OK'] });
      }
      return false;
    }
    // The event still says that its lottery has been entered.
    this.fetchEvent({ eventId, performanceId });
    return true;
  }
}
