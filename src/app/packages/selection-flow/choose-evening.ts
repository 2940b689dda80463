import { DestroyRef, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { EventService } from '@app/catalogue/event.service';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { injectNotice } from '@app/core/overlays/inject-notice';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { EventItem, Package, PackageItemId, PerformanceId, PriceGroup } from '@app/core/records';
import { NO_QUOTA } from '@app/core/records';
import { createRunAlone, firstInTime } from '@app/core/streams';
import { CartActions } from '@app/store/cart/cart.actions';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { injectPackagePrices } from '../inject-package-prices';
import { PackageReservationProvider } from '../package-reservation.provider';
import { personCount } from '../person-count';
import type { FlowPage } from './flow-step';
import { judgeChoice } from './judge-choice';
import { mustBeOnOneDay, ruledOutBy } from './same-day';

const ALERTS = 'package.select-performances.alert';

interface Place {
  pkg: Package;
  packageItemId: PackageItemId;
}

/**
 * Fills a place of the package with an event at one of its dates, and says what comes next: a page where its seats are
 * chosen, their confirmation if there was nothing to choose, or the end of the modal. Undefined when the date could not
 * be had.
 */
export function injectChooseEvening() {
  const store = inject(Store);
  const fetchPrices = injectPackagePrices();
  const read = injectRead();
  const notice = injectNotice();
  const loadingProvider = inject(LoadingProvider);
  const eventService = inject(EventService);
  const reservationProvider = inject(PackageReservationProvider);
  const owner = inject(DestroyRef);

  async function choose(
    eventItem: EventItem,
    { pkg, packageItemId }: Place,
  ): Promise<FlowPage | 'confirm' | 'close' | undefined> {
    const before = read(PackageReservationSelectors.selectPackageReservation(pkg.id)) ?? {};
    const { selectedPerformance } = eventItem;
    const judgement = judgeChoice(eventItem, packageItemId, before);
    if (judgement === 'unchanged') return 'close';
    if (!selectedPerformance || judgement !== 'new') {
      void notice({
        subHeader: `${ALERTS}.${judgement === 'taken' ? 'alreadyinres' : 'notbookable'}.subtitle`,
      });
      return undefined;
    }

    void loadingProvider.present({}, owner);
    const { id: performanceId } = selectedPerformance;
    const updated = await firstValueFrom(
      reservationProvider.updatePerformanceOnPackageItem$(pkg.id, packageItemId, performanceId),
    );
    if (!updated) return undefined;
    // Every answer takes the seats away that were only picked here, so the choice of seats waits for the last one.
    let isGivenBack = false;
    for (const id of mustBeOnOneDay(pkg) ? ruledOutBy(eventItem, packageItemId, before) : []) {
      const answer = await firstValueFrom(reservationProvider.deselectPackageItem$(pkg.id, id));
      isGivenBack ||= !!answer;
    }
    if (isGivenBack) {
      store.dispatch(showToast('package.select-performances.toast.oneday', { duration: 5000 }));
    }
    if (pkg.useBestSeatReservation) return 'close';
    if ((await eventService.getSeatPage(selectedPerformance)) === 'seatplan') return 'select-seats';

    const prices = await fetchPrices({ performanceId, packageId: pkg.id });
    const priceGroup = prices?.find(({ defaultPriceGroup }) => defaultPriceGroup);
    if (!priceGroup?.ticketPrices.length) {
      store.dispatch(showToast('loading.failed'));
      return undefined;
    }
    if (priceGroup.ticketPrices.length > 1) return 'best-seat';
    await takeSeats(performanceId, priceGroup, { pkg, packageItemId }, personCount(updated));
    return 'confirm';
  }

  /** Where all seats cost the same there is nothing to choose. */
  async function takeSeats(
    performanceId: PerformanceId,
    { id: priceGroupId, ticketPrices: [{ ticketCategoryId }] }: PriceGroup,
    { pkg, packageItemId }: Place,
    count: number,
  ): Promise<void> {
    const taken$ = store
      .select(PackageReservationSelectors.selectSeatReservations(pkg.id, packageItemId))
      .pipe(filter(({ size }) => size >= count));
    const taken = firstInTime(taken$, { owner, limit: ANSWER_TIMEOUT_MS });
    for (let index = 0; index < count; index++) {
      store.dispatch(
        CartActions.addFromBestseat({
          sequentialSeatId: String(index),
          ticketCategoryId,
          priceGroupId,
          performanceId,
          quotaId: NO_QUOTA,
          packageId: pkg.id,
          packageItemId,
        }),
      );
    }
    await taken;
  }

  const runAlone = createRunAlone();
  return (eventItem: EventItem, place: Place) =>
    runAlone(async () => {
      const next = await choose(eventItem, place).finally(() => void loadingProvider.dismiss(owner));
      // Only the next page waits until the overlay is gone. On this one, another choice can be made at once.
      if (next) await loadingProvider.dismiss(owner);
      return next;
    });
}
