import { inject, Injectable } from '@angular/core';
import type { LoadingOptions } from '@ionic/angular';
import type { InterpolationParameters } from '@ngx-translate/core';
import { TranslateService } from '@ngx-translate/core';
import { injectLoadingController } from './overlay-controllers';

/** The app's one please-wait overlay. The caller that presents it also dismisses it, however its work ends. */
@Injectable({ providedIn: 'root' })
export class LoadingProvider {
  private readonly translate = inject(TranslateService);
  private readonly loadingController = injectLoadingController();

  /** The overlay from the moment it is asked for until it is dismissed; it takes a while to appear. */
  private loading?: Promise<HTMLIonLoadingElement | undefined>;
  /** The end of the last one, which takes a while too. */
  private dismissal?: Promise<unknown>;

  /** True as soon as one is asked for. */
  get isUp(): boolean {
    return !!this.loading;
  }

  /** The message is a translation key. While an overlay is up, another one is not shown. */
  async present(options: LoadingOptions & { message?: string } = {}): Promise<void> {
    if (this.loading) return;
    // The work goes on without an overlay that could not be fetched.
    const loading = this.create(options).catch(() => undefined);
    this.loading = loading;

    const overlay = await loading;
    if (this.loading !== loading) return overlay?.remove();

    // A tap on the backdrop may close it too, and the next caller still needs one.
    void overlay?.onWillDismiss().then(() => {
      if (this.loading === loading) this.loading = undefined;
    });
    await overlay?.present();
  }

  /** Whoever closes a modal next has to wait for this, also when somebody else dismisses the overlay. */
  async dismiss(): Promise<void> {
    const { loading } = this;
    this.loading = undefined;
    if (loading) this.dismissal = loading.then((overlay) => overlay?.dismiss());
    await this.dismissal;
  }

  /** Replaces the text of the overlay in place. */
  updateMesssage(message: string, translateParams?: InterpolationParameters): void {
    const text = this.translate.instant(message, translateParams) as string;
    void this.loading?.then((overlay) => {
      if (overlay) overlay.message = text;
    });
  }

  private async create(options: LoadingOptions & { message?: string }): Promise<HTMLIonLoadingElement> {
    const controller = await this.loadingController();
    return controller.create({
      ...options,
      message: this.translate.instant(options.message || 'loading.labels.wait') as string,
    });
  }
}
