import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import { RUNTIME } from '@app/core/platform/runtime';
import type { PaymentInfo, PaymentProcessingOption, StorablePaymentTypes } from '@app/core/records';
import { PaymentPlatform, PaymentProcessingType } from '@app/core/records';

/** The back end's calls about paying, and what the app makes of the ways to pay. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly api = inject(Api);
  private readonly runtime = inject(RUNTIME);

  /** What is to be paid for a cart that belongs to no performance, such as vouchers. */
  fetchPaymentInfo$(): Observable<PaymentInfo> {
    return this.api.get<PaymentInfo>('/payment', { withChannel: true, type: 'payment' });
  }

  /** The kinds of cards that can be kept in the customer's account. */
  fetchStorablePaymentProcessingTypes$(): Observable<StorablePaymentTypes> {
    return this.api.get<StorablePaymentTypes>('/payment/storables', { withChannel: true, type: 'payment' });
  }

  /** The way to pay that is selected at first: the customer's own if this device has it, else a card. */
  checkPreferredPaymentMethod(
    preferred: PaymentProcessingType | undefined,
    options: PaymentProcessingOption[] = [],
  ): PaymentProcessingType | undefined {
    const offered = options.filter(({ platform }) => this.isOffered(platform)).map(({ type }) => type);
    const choice = [preferred, PaymentProcessingType.StripeCC].find((type) => type && offered.includes(type));
    return options.length === 1 ? options[0].type : (choice ?? options[0]?.type);
  }

  private isOffered(platform: PaymentProcessingOption['platform']): boolean {
    const own = this.runtime.platform === 'ios' ? PaymentPlatform.Ios : PaymentPlatform.Android;
    return !this.runtime.isNative || !platform || platform === PaymentPlatform.All || platform === own;
  }
}
