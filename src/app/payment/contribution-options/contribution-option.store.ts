/*
 * Loads one contribution option, keeps the chosen amount and sends both to the cart. The option's
 * form definition is turned into fields that lock themselves while something loads. Continuing
 * needs an amount above zero and passes the login check before the request is sent. Once the cart
 * has the donation, an action in the app store takes over, and its redirect leads to the checkout.
 */
import { computed, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { tapResponse } from '@ngrx/operators';
import { patchState, signalStore, withComputed, withMethods, withState } from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { exhaustMap, filter, pipe, switchMap, tap } from 'rxjs';
import { readCustomerFields } from '@app/account/customer-values';
import { LoginService } from '@app/account/login.service';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import type { ContributionOption } from '@app/core/records';
import { ErrorContext, LoadingState, roundToCents } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { withDevtools } from '@app/store/with-devtools';
import { ContributionService } from '../contribution.service';

interface ContributionOptionState {
  /**
   * The object form stands for a failed load, and `hasFailed` looks for nothing but that. Its
   * message may be undefined, so test the type and not the text.
   */
  loadingState: LoadingState | { errorMsg: string | undefined };
  contributionOption: ContributionOption | undefined;
  /** Undefined while a free amount is still to be entered. */
  selectedAmount: number | undefined;
}

/**
 * An amount of 0 means that nothing has been chosen yet. Like undefined, it fails the check for
 * more than zero in `continueToPayment`, so neither reaches the cart.
 */
const initialState: ContributionOptionState = {
  loadingState: LoadingState.INIT,
  contributionOption: undefined,
  selectedAmount: 0,
};

/** The donation of one page, on its way into the cart. */
export const ContributionOptionStore = signalStore(
  { protectedState: false },
  withState(initialState),
  withComputed(({ loadingState, contributionOption }) => {
    // The payment state does its own fetching, which `loadingState` knows nothing of, so either of
    // them counts as loading.
    const isPaymentFetching = inject(Store).selectSignal(PaymentSelectors.isFetching);
    const loading = computed(() => loadingState() === LoadingState.LOADING || isPaymentFetching());
    // `toObservable` needs an injection context and must not be called inside a `computed`. It is
    // therefore created once here, and all fields share it.
    const loading$ = toObservable(loading);
    return {
      loading,
      hasFailed: computed(() => typeof loadingState() === 'object'),
      /** What the option asks besides the amount. Undefined when its definition is unusable. */
      fields: computed(() =>
        readCustomerFields(contributionOption()?.form)?.map((field) => ({
          ...field,
          expressions: { 'props.disabled': loading$ },
        })),
      ),
    };
  }),
  withMethods((store) => {
    // Everything is injected up front, because the callbacks below run later, outside the
    // injection context.
    const [api, appStore] = [inject(Api), inject(Store)];
    const [contributionService, errorProvider] = [inject(ContributionService), inject(ErrorProvider)];
    const startLoading = () => patchState(store, { loadingState: LoadingState.LOADING });

    return {
      updateAmount(selectedAmount: number | undefined): void {
        patchState(store, { selectedAmount });
      },

      fetchContributionOption: rxMethod<ContributionOption['id']>(
        pipe(
          tap(startLoading),
          switchMap((contributionOptionId) =>
            contributionService.getContributionOption$({ contributionOptionId, forceRefresh: true }).pipe(
              tapResponse({
                // The option has to be stored first, since `fields` is computed from it. If the
                // definition can't be read, the customer gets an alert, yet the option counts as
                // loaded.
                next: (contributionOption) => {
                  patchState(store, { contributionOption, loadingState: LoadingState.LOADED });
                  if (!store.fields())
                    appStore.dispatch(
                      AlertActions.create({
                        options: { subHeader: 'contribution-option.form.jsonerror', buttons: ['Ok'] },
                      }),
                    );
                },
                // The error is handled inside the inner stream, so the outer one stays alive and
                // the option can be fetched again.
                error: (error) =>
                  patchState(store, { loadingState: { errorMsg: apiErrorOf(error).errorStatusLabel } }),
              }),
            ),
          ),
        ),
      ),

      /** Puts the donation into the cart, and the cart on its way to the payment page. */
      continueToPayment: rxMethod<{ contributionOption: ContributionOption; model: object }>(
        pipe(
          filter(() => (store.selectedAmount() ?? 0) > 0),
          inject(LoginService).checkAuthentication(),
          exhaustMap(({ payload: { contributionOption, model } }) => {
            // By now the amount has passed the filter and the login check. `exhaustMap` ignores
            // further calls while this request runs, so a double tap doesn't add the donation
            // twice.
            startLoading();
            return contributionService
              .addContribution$({
                contributionOptionId: contributionOption.id,
                amount: roundToCents(store.selectedAmount() ?? 0),
                customData: JSON.stringify(model),
                salesChannelKey: api.channel,
              })
              .pipe(
                tapResponse({
                  // The partner comes from the option that the caller passed in, not from the
                  // store's state.
                  next: () =>
                    appStore.dispatch(
                      PaymentActions.isBookable({
                        navigation: { redirectUrl: ['payment', 'checkout'] },
                        partnerId: contributionOption.partnerId,
                      }),
                    ),
                  // A refusal is shown as an alert and not put into `loadingState`, so `hasFailed`
                  // stays false and the customer can choose another amount.
                  error: (error) => void errorProvider.presentErrorAlert(error, ErrorContext.CONTRIBUTION),
                  // Runs after success and failure alike. Without it a refused donation would
                  // leave the fields disabled.
                  finalize: () => patchState(store, { loadingState: LoadingState.LOADED }),
                }),
              );
          }),
        ),
      ),
    };
  }),
  withDevtools('ContributionOptionStore'),
);
