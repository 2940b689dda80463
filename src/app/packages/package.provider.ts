import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { getPackageButtonLabels } from '@app/catalogue/booking-button';
import { Api } from '@app/core/http/api';
import type { BookingButtonLabels, Package, PackageId } from '@app/core/records';
import { PackageActions } from '@app/store/package/package.actions';

/** Loads packages into the store, and says what their booking button tells. */
@Injectable({ providedIn: 'root' })
export class PackageProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);

  getBookingButtonLabels({ packageItem }: { packageItem: Package }): BookingButtonLabels {
    return getPackageButtonLabels(packageItem);
  }

  fetchPackage(packageId: PackageId, includeEvents = false, includePackageItemEvents = false): void {
    this.store.dispatch(PackageActions.fetch({ packageId }));
    const params = { includeEvents, includePackageItemEvents, validAppVersion: true };
    this.api.get<Package>(`/package/${packageId}`, { params, withChannel: true }).subscribe({
      next: (pkg) => this.store.dispatch(PackageActions.fetchSuccess({ packages: [pkg] })),
      error: () => this.store.dispatch(PackageActions.fetchError()),
    });
  }
}
