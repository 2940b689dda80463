import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { contentType } from '@app/core/http/media-type';
import type { StorablePaymentTypes } from '@app/core/records';

/** The back end's calls about paying. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly http = inject(HttpClient);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** The kinds of cards that can be kept in the customer's account. */
  fetchStorablePaymentProcessingTypes$(): Observable<StorablePaymentTypes> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.get<StorablePaymentTypes>(`${BASE_API_URL}/payment/storables`, {
      params: { salesChannelKey: SALESCHANNEL },
      headers: contentType('payment'),
    });
  }
}
