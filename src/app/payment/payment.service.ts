import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { StorablePaymentTypes } from '@app/core/records';

/** The back end's calls about paying. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly api = inject(Api);

  /** The kinds of cards that can be kept in the customer's account. */
  fetchStorablePaymentProcessingTypes$(): Observable<StorablePaymentTypes> {
    return this.api.get<StorablePaymentTypes>('/payment/storables', { withChannel: true, type: 'payment' });
  }
}
