import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { finalize, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { contentType } from '@app/core/http/media-type';
import type { CreditCard } from '@app/core/records';
import { PayoneActions } from '@app/store/payone/payone.actions';

/** The cards that customers keep in their account. */
@Injectable({ providedIn: 'root' })
export class CreditCardProvider {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  fetchCreditCardInfos$(): Observable<CreditCard[]> {
    return this.http
      .get<CreditCard[]>(this.url, { params: this.params, headers: contentType('creditcardinfo-list') })
      .pipe(
        tap((creditCards) => this.store.dispatch(PayoneActions.fetchCreditCardInfosSuccess({ creditCards }))),
      );
  }

  /** Brings the stored cards up to date. Without an answer they stay as they are. */
  fetchCreditCardInfos(): void {
    this.fetchCreditCardInfos$().subscribe({ error: () => undefined });
  }

  /** Whether it worked or not, the list then shows what the back end holds. */
  deleteCreditCard$(id: number): Observable<unknown> {
    return this.http
      .delete(`${this.url}/${id}`, { params: this.params })
      .pipe(finalize(() => this.fetchCreditCardInfos()));
  }

  deleteCreditCard(id: number): void {
    this.deleteCreditCard$(id).subscribe({
      error: (error: unknown) => void this.errorProvider.presentErrorAlert(error),
    });
  }

  private get url(): string {
    return `${this.saleschannelConfig().BASE_API_URL}/creditcard`;
  }

  private get params(): { salesChannelKey: string } {
    return { salesChannelKey: this.saleschannelConfig().SALESCHANNEL };
  }
}
