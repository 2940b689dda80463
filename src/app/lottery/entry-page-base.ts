import { Directive, effect, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { Store } from '@ngrx/store';
import type { Subscription } from 'rxjs';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type { PreOrder } from '@app/core/records';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { injectLeaveEntry } from './leave-entry';

/** Above what the app itself does with the phone's back button. */
const BACK_BUTTON_PRIORITY = 3;

/** Follows the entry of the route, as long as the page is shown: the next step opens when the time has come. */
@Directive()
export abstract class EntryPageBase implements ViewWillEnter, ViewWillLeave {
  protected readonly store = inject(Store);
  protected readonly preOrderId = Number(inject(ActivatedRoute).snapshot.paramMap.get('preOrderId'));
  protected readonly preOrder = this.store.selectSignal(PreOrdersSelectors.getById(this.preOrderId));

  /** Off while the page leads on, so that it does so once. */
  protected readonly isFollowed = signal(false);
  protected readonly leaveEntry = injectLeaveEntry();
  private readonly takeBackButton = injectPageBackButton();
  private backButton?: Subscription;
  private isTracked = false;

  constructor() {
    effect((onCleanup) => {
      if (!this.isFollowed()) return;
      const preOrder = this.preOrder();
      const wait = untracked(() => this.follow(preOrder));
      onCleanup(() => wait?.unsubscribe());
    });
    effect(() => {
      const preOrder = this.preOrder();
      if (!preOrder || this.isTracked) return;
      this.isTracked = true;
      untracked(() => this.track(preOrder));
    });
  }

  ionViewWillEnter(): void {
    this.isFollowed.set(true);
    this.backButton = this.takeBackButton(BACK_BUTTON_PRIORITY, () => this.goBack());
  }

  ionViewWillLeave(): void {
    this.isFollowed.set(false);
    this.backButton?.unsubscribe();
  }

  protected fetch(): void {
    this.store.dispatch(PreOrdersActions.fetchPreOrder({ id: this.preOrderId }));
  }

  protected abstract goBack(): void;

  /** Does what the entry's state leads to, and gives what waits for the next one. */
  protected abstract follow(preOrder?: PreOrder): Subscription | undefined;

  protected abstract track(preOrder: PreOrder): void;
}
