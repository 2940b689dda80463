import { injectAsync, onIdle } from '@angular/core';

/*
 * Overlays that the first page does without. They are fetched once it has had time to appear, so that a failure without
 * a network can still be told. The toast is the first: it says that the network is gone.
 */

const later = () => new Promise<void>((resolve) => setTimeout(resolve, 5000));

export const injectToastController = () =>
  injectAsync(
    () => import('@ionic/angular/toast-controller').then(({ ToastController }) => ToastController),
    { prefetch: onIdle },
  );

export const injectAlertController = () =>
  injectAsync(
    () => import('@ionic/angular/alert-controller').then(({ AlertController }) => AlertController),
    { prefetch: later },
  );

export const injectLoadingController = () =>
  injectAsync(
    () => import('@ionic/angular/loading-controller').then(({ LoadingController }) => LoadingController),
    { prefetch: later },
  );

export const injectModalController = () =>
  injectAsync(() => import('./modal-controller').then(({ ModalController }) => ModalController), {
    prefetch: later,
  });
