import type { OnInit } from '@angular/core';
import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Platform } from '@ionic/angular/platform';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { card, cart, cash, mail, pricetags } from 'ionicons/icons';
import type { Observable } from 'rxjs';
import {
  catchError,
  exhaustMap,
  filter,
  from,
  ignoreElements,
  map,
  merge,
  retry,
  startWith,
  Subscription,
  switchMap,
  tap,
  timeout,
  TimeoutError,
  timer,
} from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type {
  CartType,
  EventId,
  InAppBrowser,
  OrderId,
  OrderProcessState,
  OrderProgressResult,
  PaymentProcessingOption,
  PerformanceId,
  StartOrderResponse,
} from '@app/core/records';
import { ErrorContext, PaymentProcessingType, ProcessStep, ProcessStepStatus } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { injectRetryUnlessRefused } from '../payment-refusal';
import { PaymentService } from '../payment.service';
import type { ProgressButton } from './progress-view';
import { ANSWER_LOST, hasFailed, isAtProvider, isDecided, isPaid, progressView } from './progress-view';

/** Above the payment page's own handler: a running order can't be left by the phone's back button. */
const BACK_BUTTON_PRIORITY = 10;
const POLL_MS = 1000;
/** After a change of networks, a request may hang on the old one. If the next one takes as long, the network is slow. */
const POLL_TIMEOUT_MS = 10_000;
/** That many polls in a row may get lost, which is 20 seconds without a network. The order itself goes on meanwhile. */
const LOST_POLLS = 20;
const CANCEL_RETRY = { count: 3, delay: 2000 };
const SLOW_MS = 60_000;
/** A sleeping phone cuts requests off. When it wakes, the app polls anew before the modal has closed. */
const FAREWELL_MS = 400;

/** Each icon stands for a part of the order, and is done at this percentage. */
const STEPS = [
  { icon: 'cart', end: 20 },
  { icon: 'card', end: 40 },
  { icon: 'pricetags', end: 60 },
  { icon: 'cash', end: 80 },
  { icon: 'mail', end: 100 },
];

const LABELS: Record<ProgressButton, string> = {
  open: 'payment.progress.button.open',
  cancel: 'button.cancel',
  close: 'button.close',
  retry: 'payment.progress.button.retry',
  back: 'payment.progress.button.back',
};

/** Follows a running order, and closes with an `OrderProgressResult`. */
@Component({
  selector: 'qz-order-progress',
  imports: [IonButton, IonIcon, TranslatePipe],
  templateUrl: './order-progress.component.html',
  styleUrl: './order-progress.component.css',
})
export class OrderProgressComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly toText = injectText();
  private readonly rollbar = inject(rollbar);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly appShell = inject(AppShellPort);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly paymentService = inject(PaymentService);
  private readonly retryUnlessRefused = injectRetryUnlessRefused();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly text = viewChild.required<ElementRef<HTMLElement>>('text');

  readonly startOrderResponse = input.required<StartOrderResponse>();
  /** The provider's page, if it has been opened inside the app. */
  readonly inAppBrowser = input<InAppBrowser>();
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  readonly paymentProcessingType = input.required<PaymentProcessingOption>();
  readonly bookingType = input.required<CartType>();

  protected readonly steps = STEPS;
  protected readonly labels = LABELS;
  protected readonly hideIcons =
    inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.paymentPage?.progressBar?.hideIcons;

  private readonly state = signal<OrderProcessState>(
    { currentProcessStep: ProcessStep.Undef, currentProcessStepStatus: ProcessStepStatus.New },
    { equal: isSameState },
  );
  private readonly openPage = linkedSignal(this.inAppBrowser);
  private readonly isSlow = signal(false);
  private readonly isLost = signal(false);
  /** The address at which the customer has closed the provider's page. They may have paid just before. */
  private readonly leftPage = signal<string | undefined>(undefined);
  /** Whether the order has said that it waits for the customer at a provider. Not every one does. */
  private readonly hasWaited = signal(false);
  private readonly mayWait = computed(() => {
    const state = this.state();
    const isUndecided = !this.hasWaited() && !isAtProvider(state) && !isDecided(state);
    return isUndecided && (!this.openPage() || this.isSlow());
  });
  private readonly isBluecode = computed(
    () => this.paymentProcessingType().type === PaymentProcessingType.PayoneBluecode,
  );

  protected readonly view = computed(() =>
    progressView(this.state(), {
      bookingType: this.bookingType(),
      isBluecode: this.isBluecode(),
      hasPage: !!this.startOrderResponse().redirectUrl,
      isPageOpen: !!this.openPage(),
      mayWait: this.mayWait(),
      isSlow: this.isSlow(),
      isLost: this.isLost(),
    }),
  );
  private readonly titleKey = computed(() => this.view().title);
  protected readonly title = linkedSignal<string | undefined, string>({
    source: this.titleKey,
    computation: (key, last) => (key ? this.findText(key) : last?.value) ?? '',
  });
  protected readonly detail = computed(() => {
    const { detail } = this.view();
    return detail && (this.findText(detail) ?? this.findText('payment.progress.server.UNKNOWNERROR'));
  });

  /** What the back end has said last. */
  private currentState: OrderProcessState | null = null;
  /** Everything that may still change the outcome. */
  private readonly running = new Subscription();
  private polling?: Subscription;

  constructor() {
    addIcons({ card, cart, cash, mail, pricetags });

    const backButton = inject(Platform).backButton.subscribeWithPriority(
      BACK_BUTTON_PRIORITY,
      () => undefined,
    );
    inject(DestroyRef).onDestroy(() => {
      backButton.unsubscribe();
      this.running.unsubscribe();
    });

    effect((onCleanup) => {
      this.state();
      this.isSlow.set(false);
      const patience = setTimeout(() => this.isSlow.set(true), SLOW_MS);
      onCleanup(() => clearTimeout(patience));
    });

    effect(() => {
      const key = this.titleKey();
      if (!key || this.findText(key)) return;
      this.rollbar.warning('Unknown process step or step status', untracked(this.state));
    });

    afterRenderEffect(() => {
      if (this.view().hasEnded) this.text().nativeElement.focus();
    });
  }

  ngOnInit(): void {
    const { orderId, state } = this.startOrderResponse();
    if (state) {
      this.state.set(state);
      // The progress may be opened again, when the customer has paid by now.
      this.hasWaited.set(isAtProvider(state));
    }
    if (orderId) this.follow(orderId);
    else this.isLost.set(true);
  }

  protected press(button: ProgressButton): void {
    if (button === 'open') {
      this.leftPage.set(undefined);
      void this.systemBrowser.open(this.startOrderResponse().redirectUrl!);
    } else if (button !== 'cancel') void this.dismiss({ retry: button !== 'back' });
    else if (this.isBluecode()) this.cancelBluecodePayment();
    else this.abort(this.startOrderResponse().redirectUrl!);
  }

  private follow(orderId: OrderId): void {
    const returns$ = this.appShell.stateChanges$.pipe(filter(({ isActive }) => isActive));
    const departure$ = from(this.inAppBrowser()?.closed ?? []).pipe(
      // The page also closes when the order goes on.
      filter(() => !!this.openPage()),
      tap((url) => {
        this.openPage.set(undefined);
        this.leftPage.set(url);
      }),
    );
    this.polling = merge(returns$, departure$)
      .pipe(
        startWith(undefined),
        switchMap(() => this.poll$(orderId)),
      )
      .subscribe((state) => this.goOn(state));
    this.running.add(this.polling);
    this.running.add(
      this.actions$
        .pipe(
          ofType(PaymentActions.stopPolling),
          filter(
            ({ paypalOrderId }) => paypalOrderId === (this.startOrderResponse().externalTransactionId ?? ''),
          ),
        )
        .subscribe(({ refusal }) => {
          // The back end may have heard twice of what the customer has decided, and refuse the second time.
          const state = this.state();
          if (refusal && (isDecided(state) || (this.hasWaited() && !isAtProvider(state)))) return;
          this.running.unsubscribe();
          if (refusal) void this.stopWatching(refusal);
          else this.isLost.set(true);
        }),
    );
  }

  /** A tick that finds the last request still open is left out. */
  private poll$(orderId: OrderId): Observable<OrderProcessState> {
    let patience = POLL_TIMEOUT_MS;
    return timer(0, POLL_MS).pipe(
      exhaustMap(() => this.paymentService.fetchOrderProgress$(orderId).pipe(timeout(patience))),
      tap({
        error: (error) => {
          if (error instanceof TimeoutError) patience = ANSWER_TIMEOUT_MS;
        },
      }),
      map(({ currentProcessState }) => currentProcessState),
      retry({ count: LOST_POLLS, delay: POLL_MS, resetOnSuccess: true }),
      catchError(() => this.endWatch$(orderId)),
    );
  }

  /** Closes the progress, as too many polls have got lost. While the customer may pay at a provider, it goes on polling. */
  private endWatch$(orderId: OrderId): Observable<OrderProcessState> {
    const canPay = this.mayWait() && (this.isBluecode() || !!this.startOrderResponse().redirectUrl);
    if (canPay || this.openPage() || isAtProvider(this.state())) return this.poll$(orderId);
    return timer(FAREWELL_MS).pipe(
      tap(() => void this.stopWatching()),
      ignoreElements(),
    );
  }

  /** Closes the progress, and says why: the button that buys lies below. By default, the order may have gone through. */
  private async stopWatching(error: unknown = ANSWER_LOST): Promise<void> {
    await this.dismiss({ retry: true });
    this.store.dispatch(PaymentActions.handleError({ error }));
  }

  private goOn(state: OrderProcessState): void {
    const leftPage = this.leftPage();
    this.currentState = state;
    this.state.set(state);
    if (isAtProvider(state)) {
      this.hasWaited.set(true);
      if (leftPage !== undefined) this.abort(leftPage);
    } else if (this.hasWaited() || hasFailed(state) || isPaid(state)) {
      // Until then, the customer may still be about to pay.
      this.closePage();
      void this.systemBrowser.close(this.startOrderResponse().redirectUrl);
    }
    if (hasFailed(state)) {
      // The answer to a cancellation may come later than the poll that tells of it, and closes the modal.
      this.polling?.unsubscribe();
      // The customer sees it here. What is bought and only wasn't sent still has to be told of.
      if (!isPaid(state)) void this.paymentService.giveUpOrder(this.startOrderResponse().orderId);
      if (state.currentProcessStepStatus === ProcessStepStatus.Failed) {
        this.store.dispatch(PaymentActions.error({ orderProcessState: state, ...this.booking() }));
      }
    } else if (state.currentProcessStep === ProcessStep.Completed) {
      void this.dismiss({ finished: true });
    }
  }

  private cancelBluecodePayment(): void {
    if (this.loadingProvider.isUp) return;
    const cancellation$ = this.paymentService
      .cancelBluecode$(this.startOrderResponse().orderId!)
      .pipe(this.retryUnlessRefused(CANCEL_RETRY), timeout(ANSWER_TIMEOUT_MS));
    this.running.add(
      this.whileLoading(cancellation$).subscribe({
        next: ({ cancelled }) => {
          if (cancelled) {
            this.abort('Bluecode');
          } else if (!hasFailed(this.state())) {
            this.store.dispatch(showToast('payment.cancel.notpossible', { duration: 2000 }));
          }
        },
        error: (error: unknown) => {
          // By then a poll may have told how the order has ended.
          if (hasFailed(this.state())) return;
          void this.errorProvider.presentErrorAlert(error, ErrorContext.GENERIC);
          this.abort('Bluecode', false);
        },
      }),
    );
  }

  /** The customer has turned away from the provider. */
  private abort(url: string, retry = true): void {
    const { orderId } = this.startOrderResponse();
    void this.paymentService.turnAway(orderId!, { mayWait: this.mayWait() });
    this.store.dispatch(
      PaymentActions.aborted({ orderProcessState: this.currentState, url, ...this.booking() }),
    );
    void this.dismiss({ retry });
  }

  private async dismiss(result: Partial<OrderProgressResult>): Promise<void> {
    this.running.unsubscribe();
    this.closePage();
    await this.loadingProvider.dismiss();
    await this.element.closest('ion-modal')?.dismiss({ retry: false, finished: false, ...result });
  }

  private closePage(): void {
    const page = this.openPage();
    this.openPage.set(undefined);
    page?.close();
  }

  private booking() {
    return { eventId: this.eventId(), performanceId: this.performanceId() };
  }

  private findText(key: string): string | undefined {
    const text = this.toText(key);
    return text === key ? undefined : text;
  }
}

const isSameState = (one: OrderProcessState, other: OrderProcessState): boolean =>
  one.currentProcessStep === other.currentProcessStep &&
  one.currentProcessStepStatus === other.currentProcessStepStatus;
