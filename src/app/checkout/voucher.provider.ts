import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { defer, map, tap } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { VoucherReservationItem, VoucherType } from '@app/core/records';
import { VoucherActions } from '@app/store/voucher-purchase/voucher.actions';

/** The back end's calls about gift vouchers. */
@Injectable({ providedIn: 'root' })
export class VoucherProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);

  /** Puts the vouchers on offer into the store. What to do about a failure is up to the caller. */
  fetchVoucherTypes(): Observable<VoucherType[]> {
    return defer(() => {
      this.store.dispatch(VoucherActions.fetchTypes());
      return this.api.getList<VoucherType>('/voucher/vouchertypes', {
        withChannel: true,
        type: 'voucherreservationitem',
      });
    }).pipe(
      map(({ items }) => items),
      tap((voucherTypes) => this.store.dispatch(VoucherActions.fetchTypesSuccess({ voucherTypes }))),
    );
  }

  /** Puts a voucher into the cart. */
  addReservationItem$(voucherAmount: number, voucherTypeId: VoucherType['id']): Observable<unknown> {
    const item: VoucherReservationItem = { salesChannelKey: this.api.channel, voucherAmount, voucherTypeId };
    return this.api.post('/voucherreservation', item, { type: 'voucherreservationitem', unread: true });
  }

  /** What lies in the cart, if it is a voucher. */
  getVoucherReservation$(): Observable<VoucherReservationItem> {
    return this.api.get('/voucherreservation', { withChannel: true });
  }
}
