/*
 * Listens for the actions that mark the stations of an order, hands them to the order run, and
 * sends the actions it returns back to the store. Most effects go through follow$, which picks out
 * the action, and then run$, which loads the service, calls it and turns a failure into a toast.
 * The start of an order and the card form call run$ directly: the one needs the payment info of
 * that moment, the other must not run twice at a time.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action, ActionCreator } from '@ngrx/store';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, exhaustMap, finalize, mergeMap, switchMap } from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectOnDemand } from '@app/store/inject-on-demand';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import type { OrderRunService } from './order-run.service';

const actions = PaymentActions;

/** What follows from a station of an order, sooner or later. */
type Steps = Action[] | void;

/**
 * The stations of an order, from its start to the thank-you page. What happens at each of them stands in
 * `OrderStartService` and `OrderRunService`, which load with the payment page.
 */
@Injectable()
export class PaymentEffects {
  /**
   * createEffect calls its function while the fields are still being initialised, and follow$
   * reads this field right then, so it has to stay above the effects.
   */
  private readonly actions$ = inject(Actions);
  private readonly loadingProvider = inject(LoadingProvider);
  /**
   * The import at the top is for the type alone. Importing the class there as a value would load
   * its code together with the effects.
   */
  private readonly orderRun$ = injectOnDemand(
    async () => (await import('./order-run.service')).OrderRunService,
  );

  private readonly paymentInfo = inject(Store).selectSignal(PaymentSelectors.selectPaymentInfo);

  /** What is ordered is the cart on the screen, even if there is another one by the time when the order's code is there. */
  readonly startOrderProcess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.startOrderRequest),
      mergeMap((request) => {
        const paymentInfo = this.paymentInfo();
        if (paymentInfo) void this.loadingProvider.present();
        const steps$ = paymentInfo ? this.run$((run) => run.orderStart.start(request, paymentInfo)) : EMPTY;
        // Runs when the start has completed, also after a failure that run$ has caught, and at
        // once without payment info, because EMPTY completes immediately. Otherwise a caller
        // waiting for resolve would hang.
        return steps$.pipe(finalize(() => request.resolve?.()));
      }),
    ),
  );

  readonly startOrderProcessSuccess$ = createEffect(() =>
    this.follow$(actions.startOrderRequestSuccess, (run, started) => run.followStart(started)),
  );
  readonly handleApplePay$ = createEffect(() =>
    this.follow$(actions.handleApplePay, (run, order) => run.payWithWallet('ApplePay', order)),
  );
  readonly handleGooglePay$ = createEffect(() =>
    this.follow$(actions.handleGooglePay, (run, order) => run.payWithWallet('GooglePay', order)),
  );
  readonly approvePayment$ = createEffect(() =>
    this.follow$(actions.approve, (run, { response }) => run.approve(response)),
  );
  readonly cancelPayment$ = createEffect(() =>
    this.follow$(actions.cancel, (run, { response }) => run.cancel(response)),
  );
  readonly handleCancellation$ = createEffect(() =>
    this.follow$(actions.handleCancellation, (run, { response }) => run.explainCancellation(response)),
  );
  readonly handleStripe3D$ = createEffect(() =>
    this.follow$(actions.handleStripe3D, (run, order) => run.askBank(order)),
  );
  readonly confirmPayment$ = createEffect(() =>
    this.follow$(actions.confirmPayment, (run, order) => run.confirm(order)),
  );
  readonly handleExternalRedirect$ = createEffect(() =>
    this.follow$(actions.handleExternalRedirect, (run, order) => run.openProvider(order)),
  );
  readonly openOrderProgressModal$ = createEffect(() =>
    this.follow$(actions.openOrderProgressModal, (run, order) => run.showProgress(order)),
  );
  readonly handleOrderProgressResponse$ = createEffect(() =>
    this.follow$(actions.handleOrderProgressResponse, (run, ended) => run.followProgress(ended)),
  );
  readonly handleError$ = createEffect(() =>
    this.follow$(actions.handleError, (run, failure) => run.explainError(failure)),
  );

  /**
   * exhaustMap drops further requests until the running one has ended, so two quick taps call
   * addStoredCard once.
   */
  readonly openCreditCardModal$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.openCreditCardModal),
      exhaustMap(() => this.run$((run) => run.addStoredCard())),
    ),
  );

  private follow$<C extends ActionCreator>(
    creator: C,
    goOn: (run: OrderRunService, action: ReturnType<C>) => Steps | Promise<Steps>,
  ): Observable<Action> {
    // mergeMap lets runs overlap: a later action of the same kind doesn't stop the one under way.
    return this.actions$.pipe(
      ofType(creator),
      mergeMap((action) => this.run$((run) => goOn(run, action))),
    );
  }

  /** Whatever fails on the way, the user gets the screen back. */
  private run$(goOn: (run: OrderRunService) => Steps | Promise<Steps>): Observable<Action> {
    // A station that returns nothing yields an empty list; one that returns two actions has both
    // emitted, in their order. Errors are caught inside the single run, so the effect's outer
    // stream goes on listening afterwards.
    return this.orderRun$.pipe(
      switchMap(async (run) => (await run.pass(() => goOn(run))) ?? []),
      mergeMap((steps) => steps),
      catchError(() => {
        // A failed download of the service ends here just like an error thrown by a station.
        void this.loadingProvider.dismiss();
        return [showToast('loading.failed')];
      }),
    );
  }
}
