import type { ElementRef } from '@angular/core';
import { Component, DestroyRef, inject, input, output, signal, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type {
  PayPalButtonsComponent,
  PayPalButtonsComponentOptions,
  PayPalNamespace,
} from '@paypal/paypal-js';
import type { Observable } from 'rxjs';
import { catchError, firstValueFrom, from, of, switchMap, tap, timeout } from 'rxjs';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { PaypalScriptService } from '@app/core/platform/paypal-script.service';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { injectInsist } from '../insist';
import { injectIsRefused } from '../payment-refusal';
import { PaymentService } from '../payment.service';
import type { PayPalButtonConfig } from './paypal-button-config';

/** PayPal's own button. A tap starts the order and opens PayPal's window, where the customer pays. */
@Component({
  selector: 'qz-paypal',
  imports: [IonButton, IonSpinner, TranslatePipe],
  templateUrl: './paypal-button.component.html',
  styleUrl: './paypal-button.component.css',
})
export class PaypalButtonComponent {
  private readonly store = inject(Store);
  private readonly rollbar = inject(rollbar);
  private readonly alerts = inject(AlertService);
  private readonly paypalScript = inject(PaypalScriptService);
  private readonly paymentService = inject(PaymentService);
  private readonly insist = injectInsist();
  private readonly isRefused = injectIsRefused();

  readonly config = input<PayPalButtonConfig>();
  /** Off where the host loads PayPal's SDK itself, and hands it to `customInit`. */
  readonly registerScript = input(true);
  readonly disabled = input(false);
  readonly scriptLoaded = output<PayPalNamespace>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly sdk = signal<PayPalNamespace | undefined>(undefined);
  private button?: PayPalButtonsComponent;

  protected readonly drawing = rxResource({
    params: () => {
      const [config, sdk] = [this.config(), this.sdk()];
      return config && (sdk || this.registerScript()) ? { config, sdk } : undefined;
    },
    stream: ({ params: { config, sdk } }) =>
      (sdk ? of(sdk) : this.load$(config)).pipe(
        switchMap((paypal) => this.draw(paypal, config)),
        timeout(ANSWER_TIMEOUT_MS),
      ),
  });

  /** PayPal's id of the order that its window is open for. */
  private openOrderId?: string;
  /** The user knows already why no order has started. */
  private isExplained = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.closeButton());
  }

  customInit(sdk: PayPalNamespace): void {
    this.sdk.set(sdk);
  }

  private load$({ advanced, ...config }: PayPalButtonConfig): Observable<PayPalNamespace> {
    const { clientId, currency, vault, intent } = config;
    const { commit, extraQueryParams: extraParams } = advanced ?? {};
    return from(
      this.paypalScript.registerPayPalScript({ clientId, currency, commit, vault, intent, extraParams }),
    ).pipe(tap((sdk) => this.scriptLoaded.emit(sdk)));
  }

  private draw(paypal: PayPalNamespace, config: PayPalButtonConfig): Promise<void> {
    this.closeButton();
    const container = this.container().nativeElement;
    container.replaceChildren();
    this.button = paypal.Buttons!(this.createOptions(config));
    return this.button.render(container);
  }

  private closeButton(): void {
    this.button?.close().catch(() => undefined);
  }

  private createOptions({ style, onInit }: PayPalButtonConfig): PayPalButtonsComponentOptions {
    return {
      style,
      fundingSource: 'paypal',
      createOrder: () => this.createOrder(),
      onApprove: ({ orderID }) => this.approve(orderID),
      onCancel: ({ orderID }) => void this.cancel(orderID as string),
      onError: (error) => this.explain(error),
      onClick: (_data, actions) => actions.resolve(),
      onInit: (data, actions) => onInit?.(data, actions),
    };
  }

  private async createOrder(): Promise<string> {
    // The tap may have left the field for a free donation, which is on its way since, and disables the button.
    await new Promise((resolve) => setTimeout(resolve));
    this.openOrderId = this.disabled() ? undefined : await this.paymentService.startPaymentProcess();
    this.isExplained = !this.openOrderId;
    if (this.openOrderId) return this.openOrderId;
    throw new Error('No order has started.');
  }

  private approve(orderId: string): Promise<void> {
    this.openOrderId = undefined;
    const approval$ = this.paymentService.approvePaypal$(orderId);
    return this.inform(
      orderId,
      approval$.pipe(
        catchError((error: unknown) => {
          if (this.isRefused(error)) throw error;
          // The progress goes on, and so does the order once the back end has heard.
          this.insist(approval$);
          return of(undefined);
        }),
      ),
    );
  }

  private cancel(orderId: string): Promise<void> {
    this.openOrderId = undefined;
    const cancellation$ = this.paymentService.cancelPayment$(orderId);
    return this.inform(
      orderId,
      cancellation$.pipe(
        tap((response) =>
          this.store.dispatch(PaymentActions.handleCancellation({ response: response ?? {} })),
        ),
      ),
    );
  }

  private explain(error: unknown): void {
    if (this.isExplained) {
      this.isExplained = false;
      return;
    }
    this.rollbar.warning('PayPal', error);
    // PayPal's window has closed, and the order would wait for it in vain. Its progress tells the customer.
    if (this.openOrderId) void this.cancel(this.openOrderId);
    else void this.alerts.show({ subHeader: 'generic.error.message', buttons: ['OK'] });
  }

  /** Tells the back end what the customer has decided. If that fails, the order's progress has nothing to follow. */
  private async inform(paypalOrderId: string, call$: Observable<unknown>): Promise<void> {
    try {
      await firstValueFrom(call$);
    } catch (error) {
      const refusal = this.isRefused(error) ? error : undefined;
      this.store.dispatch(PaymentActions.stopPolling({ paypalOrderId, refusal }));
    }
  }
}
