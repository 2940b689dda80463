/*
 * Builds the tap handler that opens the price list of a single price group. The services are
 * injected once, while the caller is being set up, and the returned function uses them later, when
 * no injection context exists any more. A tap goes through runAlone to open, which loads the
 * modal's code and then creates and presents it.
 */
import type { Signal } from '@angular/core';
import { DestroyRef, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventId, PerformanceId, PriceGroupId } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { createRunAlone } from '@app/core/streams';
import { showToast } from '@app/store/overlays/toast.actions';

/** Shows all prices of one price group. The modal's code is downloaded on demand; a toast says so when that fails. */
export function injectPriceGroupModal(page: {
  eventId: Signal<EventId | undefined>;
  performanceId: Signal<PerformanceId | null | undefined>;
}) {
  const store = inject(Store);
  const reporting = inject(rollbar);
  const destroyRef = inject(DestroyRef);
  const rememberPage = injectStillHere();
  const modalController = inject(ModalController);

  const runAlone = createRunAlone();

  async function open(onlyShowSinglePriceGroupId: PriceGroupId): Promise<void> {
    // Has to come before the first await, while the page that was tapped is still the current one.
    const isStillHere = rememberPage();
    const { EventPricelistModalComponent } =
      await import('./event-pricelist-modal/event-pricelist-modal.component');
    // The download may take a while. If the page has been destroyed or left by then, the modal
    // would appear over another one.
    if (destroyRef.destroyed || !isStillHere()) return;
    // Read after the download, so that the modal gets the ids as they are when it opens.
    const [eventId, performanceId] = [page.eventId(), page.performanceId()];
    const modal = await modalController.create({
      component: EventPricelistModalComponent,
      componentProps: { eventId, performanceId, onlyShowSinglePriceGroupId },
    });
    await modal.present();
  }

  /** The tap must not reach the card around the prices, which would open or close. */
  return async (tap: Event, priceGroupId: PriceGroupId): Promise<void> => {
    tap.stopPropagation();
    try {
      // Without this await a rejected promise would slip past the catch, and the user would see no
      // toast.
      await runAlone(() => open(priceGroupId));
    } catch (error) {
      reporting.warning('The price list could not be shown.', error);
      store.dispatch(showToast('loading.failed'));
    }
  };
}
