import type { OnDestroy, OnInit } from '@angular/core';
import { DestroyRef, Directive, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import type { ViewDidEnter, ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { Config } from '@ionic/angular/config';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { Subject, switchMap, take, takeUntil } from 'rxjs';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { PreOrder } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { injectWayOut } from './way-out';

/** Above what the app itself does with the phone's back button. */
const BACK_BUTTON_PRIORITY = 3;

/**
 * Follows the entry of the route, as long as the page is shown: the next step opens when the time has come. No signal does
 * that, because a page that Ionic is about to hide runs no effects any more.
 */
@Directive()
export abstract class EntryPageBase implements OnInit, OnDestroy, ViewWillEnter, ViewDidEnter, ViewDidLeave {
  protected readonly store = inject(Store);
  private readonly isSwipeable = inject(Config).getBoolean('swipeBackEnabled');
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  protected readonly wayOut = injectWayOut();
  private readonly destroyRef = inject(DestroyRef);

  protected readonly preOrderId = Number(inject(ActivatedRoute).snapshot.paramMap.get('preOrderId')) || 0;
  private readonly preOrder$ = this.store.select(PreOrdersSelectors.getById(this.preOrderId));
  protected readonly preOrder = this.store.selectSignal(PreOrdersSelectors.getById(this.preOrderId));

  private readonly stop$ = new Subject<void>();
  protected readonly isShown = signal(false);

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.goBack());
  }

  ngOnInit(): void {
    this.preOrder$
      .pipe(filterNotNull(), take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe((preOrder) => this.track(preOrder));
  }

  ionViewWillEnter(): void {
    this.isShown.set(true);
    this.resume();
  }

  /** A swipe would uncover the steps below this page, which are done. */
  ionViewDidEnter(): void {
    this.allowSwipe(!this.wayOut.hasSteps());
  }

  /** Stops following the entry only when the page is really gone, as a swipe back may stop halfway. */
  ionViewDidLeave(): void {
    this.isShown.set(false);
    this.pause();
    this.allowSwipe(true);
  }

  ngOnDestroy(): void {
    this.pause();
  }

  protected fetch(): void {
    this.store.dispatch(PreOrdersActions.fetchPreOrder({ id: this.preOrderId }));
  }

  /** Stops following the entry, so that a page that leads on does so only once. */
  protected pause(): void {
    this.stop$.next();
  }

  protected resume(): void {
    this.pause();
    if (!this.isShown()) return;
    this.preOrder$
      .pipe(
        switchMap((preOrder) => this.follow(preOrder)),
        takeUntil(this.stop$),
      )
      .subscribe();
  }

  protected abstract goBack(): void;

  /** Does what the entry's state leads to, and waits for the moment of the next one. */
  protected abstract follow(preOrder?: PreOrder): Observable<unknown>;

  protected abstract track(preOrder: PreOrder): void;

  private allowSwipe(isAllowed: boolean): void {
    if (this.routerOutlet) this.routerOutlet.swipeGesture = isAllowed && this.isSwipeable;
  }
}
