import { Injectable } from '@angular/core';
import type { LoadingOptions } from '@ionic/angular';
import type { InterpolationParameters } from '@ngx-translate/core';
import { inTime } from '../platform/patience';
import { injectText } from './inject-text';
import { injectLoadingController } from './overlay-controllers';

/** The message is a translation key. */
export type WaitOptions = LoadingOptions & { message?: string };

/**
 * The app's one please-wait overlay, which stays until all owners are done. Work shows it by `injectWhileLoading`.
 * `present` and `dismiss` are for an overlay that outlives its page or gives way to a dialog. For example, one step of a
 * booking presents it, and the next one dismisses it.
 */
@Injectable({ providedIn: 'root' })
export class LoadingProvider {
  private readonly text = injectText();
  private readonly loadingController = injectLoadingController();

  private readonly owners = new Set<object>();
  /** The overlay from the moment it is asked for until it is dismissed; it takes a while to appear. */
  private loading?: Promise<HTMLIonLoadingElement | undefined>;
  /** Resolves when the last overlay has gone: closing it takes a while. */
  private dismissal?: Promise<unknown>;

  /** True as soon as the overlay is asked for, even before it appears. */
  get isUp(): boolean {
    return !!this.loading;
  }

  /** While an overlay is up, another one is not shown. */
  async present(options: WaitOptions = {}, owner: object = this): Promise<void> {
    this.owners.add(owner);
    if (this.loading) return;
    // The work goes on without an overlay that could not be fetched, or not in time.
    const loading = inTime(this.create(options)).catch(() => undefined);
    this.loading = loading;
    blockPage(true);
    const overlay = await loading;
    if (this.loading !== loading) return overlay?.remove();
    // A tap on the backdrop may close it too, and the next caller still needs one.
    void overlay?.onWillDismiss().then(() => {
      if (this.loading === loading) this.forget();
    });
    await overlay?.present();
    if (this.loading === loading) blockPage(false);
  }

  /** Closes the overlay, unless others still need it, and waits until it is gone: a modal must not close before. */
  async dismiss(owner: object = this): Promise<void> {
    this.owners.delete(owner);
    const { loading } = this;
    if (loading && !this.owners.size) {
      this.forget();
      this.dismissal = loading.then((overlay) => overlay?.dismiss());
    }
    await this.dismissal;
  }

  /** Replaces the text of the overlay in place. */
  updateMesssage(message: string, translateParams?: InterpolationParameters): void {
    const text = this.text(message, translateParams);
    void this.loading?.then((overlay) => {
      if (overlay) overlay.message = text;
    });
  }

  private forget(): void {
    this.loading = undefined;
    this.owners.clear();
    blockPage(false);
  }

  private async create(options: WaitOptions): Promise<HTMLIonLoadingElement> {
    const controller = await this.loadingController();
    return controller.create({
      ...options,
      message: this.text(options.message || 'loading.labels.wait'),
    });
  }
}

/** Keeps the page from taking taps until the overlay appears, whose code may have to be downloaded first. */
const blockPage = (isBlocked: boolean) => document.body.classList.toggle('qz-blocked', isBlocked);
