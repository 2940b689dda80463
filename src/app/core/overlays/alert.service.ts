import { Injectable } from '@angular/core';
import type { AlertOptions } from '@ionic/angular';
import { injectAlertController } from './overlay-controllers';
import { injectOverlayTexts } from './overlay-texts';

/** A question with two answers. All of its texts may be translation keys. */
export interface Question extends Pick<AlertOptions, 'header' | 'subHeader' | 'message' | 'backdropDismiss'> {
  no: string;
  yes: string;
}

/** Shows every alert. Header, sub-header and message may be translation keys; button texts are shown as they are. */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly texts = injectOverlayTexts();
  private readonly alertController = injectAlertController();

  /** The alerts on the screen, by what they say and ask. */
  private readonly shown = new Map<string, Promise<HTMLIonAlertElement>>();

  /**
   * Gives the alert as it begins to appear, so that the caller cannot miss its end. After a double tap the same alert is
   * asked for twice, and shown once.
   */
  show(options: AlertOptions): Promise<HTMLIonAlertElement> {
    const key = toKey(options);
    const shown = this.shown.get(key);
    if (shown) return shown;

    const alert = this.open(options);
    this.shown.set(key, alert);
    const forget = () => this.shown.delete(key);
    alert.then((element) => element.addEventListener('ionAlertWillDismiss', forget)).catch(forget);
    return alert;
  }

  /**
   * Waits until the alert has closed, and gives the role of the button that closed it. Only the first to ask gets an
   * answer: what follows from it happens once.
   */
  async ask(options: AlertOptions): Promise<string | undefined> {
    const isRepeated = this.shown.has(toKey(options));
    const alert = await this.show(options);
    const { role } = await alert.onDidDismiss();
    return isRepeated ? undefined : role;
  }

  /** Closing the alert in any other way than by "yes" counts as "no". */
  async confirm({ no, yes, ...texts }: Question): Promise<boolean> {
    const buttons = [
      { text: this.texts.toText(no), role: 'cancel' },
      { text: this.texts.toText(yes), role: 'confirm' },
    ];
    return (await this.ask({ ...texts, buttons })) === 'confirm';
  }

  /** Waits until the user has closed every alert. A modal that opened before that would cover them. */
  async allClosed(): Promise<void> {
    await Promise.allSettled([...this.shown.values()].map(async (alert) => (await alert).onDidDismiss()));
  }

  private async open(options: AlertOptions): Promise<HTMLIonAlertElement> {
    const controller = await this.alertController();
    const alert = await controller.create({
      ...options,
      header: this.texts.toText(options.header),
      subHeader: this.texts.toText(options.subHeader),
      message: this.texts.toHtml(options.message),
    });
    void alert.present();
    return alert;
  }
}

const toKey = ({ header, subHeader, message, inputs }: AlertOptions) =>
  JSON.stringify([header, subHeader, message, inputs]);
