import { DestroyRef, Directive, effect, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter, ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Platform } from '@ionic/angular/platform';
import { Store } from '@ngrx/store';
import type { Subscription } from 'rxjs';
import { injectPageBackButton } from '@app/core/overlays/page-back-button';
import type { PreOrder } from '@app/core/records';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { injectWayOut } from './way-out';

/** Above what the app itself does with the phone's back button. */
const BACK_BUTTON_PRIORITY = 3;

/** Follows the entry of the route, as long as the page is shown: the next step opens when the time has come. */
@Directive()
export abstract class EntryPageBase implements ViewWillEnter, ViewDidEnter, ViewDidLeave {
  protected readonly store = inject(Store);
  private readonly isSwipeable = inject(Platform).is('ios');
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  protected readonly preOrderId = Number(inject(ActivatedRoute).snapshot.paramMap.get('preOrderId')) || 0;
  protected readonly preOrder = this.store.selectSignal(PreOrdersSelectors.getById(this.preOrderId));

  private readonly isShown = signal(false);
  /** While the page leads on, it does so once. */
  protected readonly isPaused = signal(false);
  protected readonly wayOut = injectWayOut();
  private readonly takeBackButton = injectPageBackButton();
  private backButton?: Subscription;
  private isTracked = false;

  constructor() {
    effect((onCleanup) => {
      if (!this.isShown() || this.isPaused()) return;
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
    inject(DestroyRef).onDestroy(() => this.backButton?.unsubscribe());
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
    this.isPaused.set(false);
    this.backButton?.unsubscribe();
    this.backButton = this.takeBackButton(BACK_BUTTON_PRIORITY, () => this.goBack());
  }

  /** A swipe would uncover the steps below this page, which are done. */
  ionViewDidEnter(): void {
    this.allowSwipe(!this.wayOut.hasSteps());
  }

  /** A swipe that is broken off begins to leave the page, and doesn't. */
  ionViewDidLeave(): void {
    this.isShown.set(false);
    this.backButton?.unsubscribe();
    this.allowSwipe(true);
  }

  protected fetch(): void {
    this.store.dispatch(PreOrdersActions.fetchPreOrder({ id: this.preOrderId }));
  }

  protected abstract goBack(): void;

  /** Does what the entry's state leads to, and gives what waits for the next one. */
  protected abstract follow(preOrder?: PreOrder): Subscription | undefined;

  protected abstract track(preOrder: PreOrder): void;

  private allowSwipe(isAllowed: boolean): void {
    if (this.routerOutlet) this.routerOutlet.swipeGesture = isAllowed && this.isSwipeable;
  }
}
