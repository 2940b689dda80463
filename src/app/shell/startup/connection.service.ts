import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import type { ToastController } from '@ionic/angular';
import { injectText } from '@app/core/overlays/inject-text';
import { injectToastController } from '@app/core/overlays/overlay-controllers';
import { NetworkPort } from '@app/core/platform/network.port';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { toastOptions } from '@app/store/overlays/toast.actions';

type Toast = Awaited<ReturnType<ToastController['create']>>;

/** Says when the network is gone, and loads a page that it has kept from starting once it is back. */
@Injectable({ providedIn: 'root' })
export class ConnectionService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly text = injectText();
  private readonly network = inject(NetworkPort);
  private readonly router = inject(Router);
  private readonly webView = inject(WebViewPort);
  private readonly toastController = injectToastController();

  /** Unknown until the first answer of the system. */
  private connected?: boolean;
  private offlineToast?: Promise<Toast | undefined>;
  private reconnection?: ReturnType<typeof setTimeout>;

  async watch(): Promise<void> {
    this.network.statusChanges$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(({ connected }) => this.changeStatus(connected));

    const { connected } = await this.network.getStatus();
    if (!connected) void this.toggleOfflineToast();
    this.connected = connected;
  }

  /** One notice for each time without a network, however long it stays on screen. */
  async toggleOfflineToast(show = true): Promise<void> {
    if (!show) {
      const toast = this.offlineToast;
      this.offlineToast = undefined;
      await (await toast)?.dismiss();
    } else {
      // Without its code, which a browser may not have downloaded yet, there is no notice.
      this.offlineToast ??= this.presentOfflineToast().catch(() => undefined);
      await this.offlineToast;
    }
  }

  private async presentOfflineToast(): Promise<Toast> {
    const message = this.text('toast.offline');
    const toast = await (await this.toastController()).create(toastOptions(message, { duration: 4000 }));
    await toast.present();
    return toast;
  }

  private changeStatus(connected: boolean): void {
    if (this.connected && !connected) {
      clearTimeout(this.reconnection);
      void this.toggleOfflineToast();
    } else if (!this.connected && connected) {
      this.reconnection = setTimeout(() => this.reconnect(), 3000);
    }
    this.connected = connected;
  }

  private reconnect(): void {
    // In a browser the first page may not have arrived. It may also wait for the login, which is not to be lost.
    if (!this.router.navigated && !document.querySelector('ion-modal')) return this.webView.reload();
    void this.toggleOfflineToast(false);
  }
}
