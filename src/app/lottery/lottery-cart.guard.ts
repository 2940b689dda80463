/*
 * Decides whether the route of a payment may open, from a freshly fetched entry rather than from
 * what the store holds. An entry that waits for its user and isn't overdue gets true, and a
 * completed one gets a UrlTree, which makes the router redirect. Otherwise the navigation is
 * refused, and the user either gets an alert whose button opens the list of lotteries or is taken
 * to that list directly.
 */
import { inject, Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivate, UrlTree } from '@angular/router';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { PreOrder } from '@app/core/records';
import { isEntryOver, PreOrderStatus } from '@app/core/records';
import { RouterActions } from '@app/store/overlays/router.actions';
import { injectEntryRequests } from './inject-entry-requests';

/** Opens the page for a winner's payment only as long as there is something to pay. */
@Injectable({ providedIn: 'root' })
export class LotteryCartGuard implements CanActivate {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly whileLoading = injectWhileLoading();
  private readonly requests = injectEntryRequests();

  async canActivate({ paramMap }: ActivatedRouteSnapshot): Promise<boolean | UrlTree> {
    // A missing or non-numeric id becomes 0.
    const id = Number(paramMap.get('preOrderId')) || 0;
    const preOrder = await this.whileLoading(this.requests.fetch(id));
    if (preOrder) return this.decide(preOrder);
    // Only undefined is reported as a failed fetch. Another empty result, such as null, refuses
    // the page without an alert.
    if (preOrder === undefined) this.explain('lottery-cart.fetch-failed');
    return false;
  }

  private decide(preOrder: PreOrder): boolean | UrlTree {
    const { status, paymentDueDate } = preOrder;
    const expired = isEntryOver(preOrder);
    if (status === PreOrderStatus.Completed) return this.router.parseUrl('/app/order-overview');
    const isWaiting = status === PreOrderStatus.WaitingForUser;
    // Without a due date this compares NaN, which is false, so such an entry is never too late.
    const isTooLate = Date.parse(paymentDueDate ?? '') <= Date.now();
    if (status === PreOrderStatus.NoReaction || (isWaiting && isTooLate)) {
      this.explain('lottery-ticket-list.payment-too-late', expired);
      return false;
    }
    if (isWaiting) return true;
    // Reached by statuses with nothing to pay, which get no alert.
    this.openList(expired);
    return false;
  }

  private explain(message: string, expired?: boolean): void {
    const text = this.text('lottery-ticket-list.go-to-lotteries');
    const buttons = [{ text, handler: () => this.openList(expired) }];
    // Below it may lie the payment of what can't be paid any more.
    void this.alerts.show({ message, buttons, backdropDismiss: false });
  }

  private openList(expired?: boolean): void {
    // The user may be on the list already, and looks at its other tab.
    const extras = { state: { expired }, onSameUrlNavigation: 'reload' } as const;
    this.store.dispatch(RouterActions.navigate(['app', 'lottery'], extras));
  }
}
