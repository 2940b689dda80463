import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { finalize, tap } from 'rxjs';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import type { CreditCard } from '@app/core/records';
import { PayoneActions } from '@app/store/payone/payone.actions';

/** The cards that customers keep in their account. */
@Injectable({ providedIn: 'root' })
export class CreditCardProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly errorProvider = inject(ErrorProvider);

  fetchCreditCardInfos$(): Observable<CreditCard[]> {
    return this.api
      .get<CreditCard[]>('/creditcard', { withChannel: true, type: 'creditcardinfo-list' })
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
    return this.api
      .delete(`/creditcard/${id}`, { withChannel: true })
      .pipe(finalize(() => this.fetchCreditCardInfos()));
  }

  deleteCreditCard(id: number): void {
    this.deleteCreditCard$(id).subscribe({
      error: (error: unknown) => void this.errorProvider.presentErrorAlert(error),
    });
  }
}
