import type { ProviderToken } from '@angular/core';
import { inject, Injector, onIdle } from '@angular/core';

/*
 * Ionic's overlay controllers, kept out of the first script. They are downloaded shortly after the first page, so that
 * a later failure can be shown without a network. Toasts come first, because a toast says that the network is gone.
 */

export const injectToastController = () =>
  onDemand(
    () => import('@ionic/angular/toast-controller').then(({ ToastController }) => ToastController),
    onIdle(),
  );

export const injectAlertController = () =>
  onDemand(
    () => import('@ionic/angular/alert-controller').then(({ AlertController }) => AlertController),
    later(),
  );

export const injectLoadingController = () =>
  onDemand(
    () => import('@ionic/angular/loading-controller').then(({ LoadingController }) => LoadingController),
    later(),
  );

export const injectModalController = () =>
  onDemand(() => import('./modal-controller').then(({ ModalController }) => ModalController), later());

const later = () => new Promise<void>((resolve) => setTimeout(resolve, 5000));

/** Angular's `injectAsync` would remember a failed download for good; this tries again with the next call. */
function onDemand<T>(load: () => Promise<ProviderToken<T>>, prefetch: Promise<void>): () => Promise<T> {
  const injector = inject(Injector);
  prefetch.then(load).catch(() => undefined);
  return async () => injector.get(await load());
}
