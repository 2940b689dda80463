import type { Signal } from '@angular/core';
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import {
  patchState,
  signalStore,
  signalStoreFeature,
  type,
  withComputed,
  withMethods,
  withState,
} from '@ngrx/signals';
import { rxMethod } from '@ngrx/signals/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, concatMap, EMPTY, filter, map, pipe, scan, tap } from 'rxjs';
import { apiErrorOf, ErrorProvider, isRefusal } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import type {
  CartReservation,
  ContributionOption,
  EventId,
  PaymentInfo,
  PerformanceId,
  QuotaId,
} from '@app/core/records';
import { ErrorContext, LoadingState, PaymentProcessingType, purposeOf } from '@app/core/records';
import { unlessDone } from '@app/core/streams';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { injectRead } from '@app/store/inject-read';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { PurchaseChoicesService } from '@app/store/payment/purchase-choices.service';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { PromotionSelectors } from '@app/store/prices/promotion.selectors';
import { QuotaSelectors } from '@app/store/quota/quota.selectors';
import { withDevtools } from '@app/store/with-devtools';
import { CartCheckService } from './cart-check.service';
import { ContributionService } from './contribution.service';
import { PaymentService } from './payment.service';

interface PaymentPageState {
  loadingState: LoadingState | { errorMsg?: string };
  /** 0 for a cart without a performance, such as a donation. */
  eventId: EventId;
  performanceId: PerformanceId | null;
  quotaId: QuotaId | undefined;
}

interface ContributionChange {
  /** Undefined, like 0, takes the donation out of the cart. */
  selectedAmount?: number;
  contributionOption: ContributionOption;
}

interface PageCart {
  paymentInfo?: PaymentInfo;
  /** The app's store has another cart: another payment lies above this page. */
  isCovered?: boolean;
}

/** Keeps the page's cart in step with the app's store, but ignores the cart of another payment there. */
function followCart(page: PageCart, latest: PaymentInfo | undefined, performanceId: PerformanceId): PageCart {
  const purpose = page.paymentInfo ? purposeOf(page.paymentInfo) : performanceId;
  if (!latest) return page.isCovered ? page : {};
  return !purpose || purposeOf(latest) === purpose ? { paymentInfo: latest } : { ...page, isCovered: true };
}

const holdsContribution = (
  { contributionItems = [] }: CartReservation,
  { selectedAmount = 0, contributionOption }: ContributionChange,
): boolean =>
  selectedAmount ===
  (contributionItems.find(({ contributionOptionId }) => contributionOptionId === contributionOption.id)
    ?.executedSalesPriceBrutto ?? 0);

/** What a payment page shows of the cart and its performance. */
function withPaymentState() {
  return signalStoreFeature(
    { state: type<PaymentPageState>() },
    withComputed((state) => {
      const store = inject(Store);
      // It stands in the address of the page.
      const performanceId = state.performanceId() ?? '';
      const paymentInfo = toSignal(
        store.select(PaymentSelectors.selectPaymentInfo).pipe(
          scan((page: PageCart, latest) => followCart(page, latest, performanceId), {}),
          map(({ paymentInfo: own }) => own),
        ),
        { requireSync: true },
      );
      const selectedCredits = store.selectSignal(CreditsSelectors.selectSelectedCredits);
      const promotions = store.selectSignal(PromotionSelectors.selectPromotionsForPerformance(performanceId));
      const prices = store.selectSignal(PricesSelectors.selectListPriceGroupsForPerformance(performanceId));
      /** What was won in a lottery has its own price, and there is no other to choose. */
      const isWon = computed(() => !!paymentInfo()?.preOrder);
      const quotas = store.selectSignal(QuotaSelectors.selectQuotasPerPerformance(performanceId));
      const amountToPay = store.selectSignal(PaymentSelectors.selectAmountToPay);
      return {
        paymentInfo,
        paymentInfoFetching: store.selectSignal(PaymentSelectors.isFetching),
        paymentMethod: store.selectSignal(PaymentSelectors.selectPaymentMethod),
        amountToPay,
        payableWithCredits: store.selectSignal(PaymentSelectors.payableWithCredits),
        /** A cart that costs nothing, or that credits pay for. */
        needsNoPayment: computed(() => amountToPay() === 0),
        selectedCredits: computed(() => [...selectedCredits().values()]),
        promotions: computed(() => (isWon() ? [] : promotions())),
        prices: computed(() => (isWon() ? [] : prices())),
        /** After a reload nobody has asked for them, but the cart's own date names them, too. */
        quotas: computed(() =>
          quotas().length ? quotas() : (paymentInfo()?.eventInfo?.selectedPerformance?.quotas ?? []),
        ),
        loading: computed(() => state.loadingState() === LoadingState.LOADING),
      };
    }),
  );
}

function withPaymentContribution() {
  return signalStoreFeature(
    { state: type<PaymentPageState>(), props: type<{ paymentInfo: Signal<PaymentInfo | undefined> }>() },
    withMethods((state) => {
      const [api, store] = [inject(Api), inject(Store)];
      const [contributionService, errorProvider] = [inject(ContributionService), inject(ErrorProvider)];
      const [paymentService, cartCheck] = [inject(PaymentService), inject(CartCheckService)];
      const choices = inject(PurchaseChoicesService);
      const read = injectRead();
      let latest: ContributionChange | undefined;

      function change$({ selectedAmount: amount, contributionOption }: ContributionChange) {
        return amount
          ? contributionService.addContribution$({
              contributionOptionId: contributionOption.id,
              amount,
              salesChannelKey: api.channel,
            })
          : contributionService.removeContributions$();
      }

      const findChanged$ = (change: ContributionChange) =>
        paymentService
          .fetchPaymentInfo$()
          .pipe(map(({ reservation }) => holdsContribution(reservation, change) && reservation));

      function show(reservation: CartReservation): void {
        const shown = state.paymentInfo();
        // Another payment lies above this page, which asks for its own cart when the customer comes back.
        if (shown !== read(PaymentSelectors.selectPaymentInfo)) return;
        const isSameBeside =
          reservation.executedTicketPriceAmount === shown?.reservation.executedTicketPriceAmount;
        const canPay = shown?.paymentProcessingTypes.some(({ type }) => type !== PaymentProcessingType.None);
        const needsPayment = !!reservation.executedShoppingCartAmount;
        if (isSameBeside && (canPay || !needsPayment)) {
          store.dispatch(PaymentActions.updateReservation({ reservation }));
        }
        // Another window has laid out other tickets, and the donation now lies beside those. Or free tickets had no way to
        // pay: the donation is shown together with those that it needs. Once it is taken back, they need none any more.
        if (!isSameBeside || canPay !== needsPayment) void cartCheck.refresh();
      }

      const isInCart = (change: ContributionChange): boolean => {
        const reservation = state.paymentInfo()?.reservation;
        return !!reservation && holdsContribution(reservation, change);
      };

      /**
       * Whether the picker only reports the donation that it has found in the cart. Sent again, that would lose what the
       * donor has told with it. After a change nothing can get lost, and the cart may be ahead of the page.
       */
      const isJustFound = (change: ContributionChange): boolean =>
        !latest && !!change.selectedAmount && isInCart(change);

      return {
        /** One change after the other, so that the cart ends with the newest. What lies between isn't sent. */
        updateContribution: rxMethod<ContributionChange>(
          pipe(
            tap((change) => choices.declineDonation(!change.selectedAmount)),
            filter((change) => !isJustFound(change)),
            tap((change) => {
              latest = change;
              patchState(state, { loadingState: LoadingState.LOADING });
            }),
            concatMap((change) =>
              change !== latest
                ? EMPTY
                : change$(change).pipe(
                    unlessDone((failure) => (isRefusal(failure) ? EMPTY : findChanged$(change))),
                    tap((reservation) => {
                      show(reservation);
                      if (change === latest) patchState(state, { loadingState: LoadingState.LOADED });
                    }),
                    catchError((error: unknown) => {
                      if (change !== latest) return EMPTY;
                      patchState(state, { loadingState: { errorMsg: apiErrorOf(error).errorStatusLabel } });
                      // Without a donation in the cart there was nothing to take back.
                      if (!isInCart(change)) {
                        void errorProvider.presentErrorAlert(error, ErrorContext.CONTRIBUTION);
                      }
                      return EMPTY;
                    }),
                  ),
            ),
          ),
        ),
      };
    }),
  );
}

/** The cart on a payment page, as the step before has laid it out. */
export const PaymentStore = signalStore(
  withState((): PaymentPageState => {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    return {
      loadingState: LoadingState.INIT,
      eventId: Number(paramMap.get('eventId')),
      performanceId: paramMap.get('performanceId'),
      quotaId: Number(queryParamMap.get('quotaId')) || undefined,
    };
  }),
  withPaymentState(),
  withPaymentContribution(),
  withDevtools('PaymentStore'),
);
