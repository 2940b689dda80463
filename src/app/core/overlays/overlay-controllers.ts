import type { ProviderToken } from '@angular/core';
import { inject, Injector, onIdle } from '@angular/core';

/*
 * Overlays that the first page does without. They are fetched once it has had time to appear, so that a failure without
 * a network can still be told. The toast is the first: it says that the network is gone.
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

/** Where the framework's own way would remember a failure for good, this one tries again with the next call. */
function onDemand<T>(load: () => Promise<ProviderToken<T>>, prefetch: Promise<void>): () => Promise<T> {
  const injector = inject(Injector);
  prefetch.then(load).catch(() => undefined);
  return async () => injector.get(await load());
}
