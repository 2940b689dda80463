import type { OnDestroy } from '@angular/core';
import { Directive, inject, signal } from '@angular/core';
import type { ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { Config } from '@ionic/angular/config';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { RouterService } from '@app/core/routing/router.service';
import { identityOf } from '@app/payment/same-cart';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PaidPagesService } from './paid-pages.service';

/** Above what the app itself does with the phone's back button. */
const BACK_BUTTON_PRIORITY = 10;

/** What the pages at the end of a purchase share: whichever way people leave, it doesn't lead back into the purchase. */
@Directive()
export abstract class FinishedPurchaseBase implements ViewWillEnter, ViewDidEnter, ViewWillLeave, OnDestroy {
  protected readonly store = inject<Store>(Store);
  protected readonly navController = inject(NavController);
  protected readonly routerService = inject(RouterService);
  private readonly isSwipeable = inject(Config).getBoolean('swipeBackEnabled');
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly read = injectRead();

  protected readonly isLeaving = signal(false);
  private readonly paidCart = this.cart;
  private hasEntered = false;

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () => {
      // A press that comes while the page slides in was meant for the payment.
      if (this.hasEntered) void this.continueBrowsing();
    });
    inject(PaidPagesService).close();
  }

  ionViewWillEnter(): void {
    // Ionic keeps the seat plan below this page, and a swipe would uncover it.
    this.allowSwipe(false);
  }

  ionViewDidEnter(): void {
    this.hasEntered = true;
  }

  ionViewWillLeave(): void {
    this.allowSwipe(this.isSwipeable);
  }

  /** Ionic may destroy the page when the next cart is there already. */
  ngOnDestroy(): void {
    if (this.paidCart && this.cart === this.paidCart) this.store.dispatch(PaymentActions.clearPaymentInfo());
  }

  /** A way that turns out to lead nowhere can be tried again. */
  protected async continueBrowsing(): Promise<void> {
    if (this.isLeaving()) return;
    this.isLeaving.set(true);
    this.isLeaving.set(await this.goBack().catch(() => false));
  }

  /** Leads to the tab that was open last. The pages of the purchase go, the tabs stay as they are. */
  protected goBack(): Promise<boolean> {
    return this.navController.navigateRoot(['/app', this.routerService.currentTab], {
      replaceUrl: true,
      animated: true,
      animationDirection: 'forward',
    });
  }

  private get cart(): unknown {
    return identityOf(this.read(PaymentSelectors.selectPaymentInfo));
  }

  private allowSwipe(isAllowed: boolean): void {
    if (this.routerOutlet) this.routerOutlet.swipeGesture = isAllowed;
  }
}
