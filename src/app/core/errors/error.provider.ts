import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { InterpolationParameters } from '@ngx-translate/core';
import { AlertService } from '@app/core/overlays/alert.service';
import type { ApiError } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { tidyAnswer } from '../http/tidy-answer';
import { injectText } from '../overlays/inject-text';
import { RUNTIME } from '../platform/runtime';
import { SystemBrowserPort } from '../platform/system-browser.port';
import { rollbar } from './rollbar';

/** Puts failures into words, shows them and reports them. */
@Injectable({ providedIn: 'root' })
export class ErrorProvider {
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly rollbar = inject(rollbar);
  private readonly alerts = inject(AlertService);
  private readonly appName = this.saleschannelConfig().AppName;

  /** The text for an error code, for a failed call, or for anything else that went wrong. */
  getErrorMessage(
    error: unknown,
    context: ErrorContext = ErrorContext.GENERIC,
    translateParams?: InterpolationParameters,
    skipRollbar = false,
  ): string {
    const message = this.findMessage(apiErrorOf(error), context, {
      appName: this.appName,
      ...translateParams,
    });
    if (message && !skipRollbar) this.captureException(message, error);
    return message;
  }

  /** Shows an error. A text without a context is taken for a translation key, not for an error code. */
  async presentErrorAlert(
    error: unknown,
    context?: ErrorContext,
    header?: string,
  ): Promise<HTMLIonAlertElement> {
    const subHeader =
      typeof error === 'string' && !context ? this.text(error) : this.getErrorMessage(error, context);
    return this.alerts.show({ header, subHeader, buttons: ['OK'] });
  }

  captureException(message: string, error: unknown): void {
    this.rollbar.info(message, error);
  }

  /** Draws the eye to elements that still need attention, such as a box that must be ticked. */
  startRippleAnimation(selector: string): void {
    document.querySelectorAll('.ripple').forEach((ripple) => ripple.remove());
    document.querySelectorAll(selector).forEach((element) => {
      const { width, height } = element.getBoundingClientRect();
      const ripple = document.createElement('span');
      ripple.className = 'ripple rippleEffect';
      ripple.style.width = ripple.style.height = `${Math.max(width, height)}px`;
      element.prepend(ripple);
    });
  }

  /** Asks for an update from the store: the back end no longer works with this version. */
  async updateAlert(): Promise<void> {
    const { appStoreLink, playStoreLink } = this.saleschannelConfig().APP_CONFIG;
    const storeLink = this.runtime.platform === 'ios' ? appStoreLink : playStoreLink;
    await this.alerts.show({
      header: 'update-alert.header',
      message: 'update-alert.message',
      buttons: [
        { text: this.text('button.close'), role: 'cancel' },
        {
          text: this.text('update-alert.update'),
          handler: () => {
            if (storeLink) void this.systemBrowser.open(storeLink);
          },
        },
      ],
    });
  }

  private findMessage(
    { attachedObject, errorStatusLabel: label, errorClientDefaultMessage }: ApiError,
    context: ErrorContext,
    params: InterpolationParameters,
  ): string {
    const textFor = (code: string, ...others: string[]) =>
      this.findText([context + code, ...others, ErrorContext.GENERIC + code], params);
    const catchAll = () => this.text(`${ErrorContext.GENERIC}message`, params);

    if (attachedObject) {
      return Object.keys(attachedObject)
        .map((code) => `${textFor(code, `${context}UNKNOWN`, `${context}unknown`) ?? catchAll()} `)
        .join('');
    }
    return (label && textFor(label)) || errorClientDefaultMessage || catchAll();
  }

  /** The text of the first key that the dictionaries hold: ngx-translate answers a missing key with the key itself. */
  private findText(keys: string[], params: InterpolationParameters): string | undefined {
    const known = keys.find((key) => this.text(key, params) !== key);
    return known && this.text(known, params);
  }
}

/** What the back end says about a failed call. A bare code counts as an answer that holds nothing else. */
export function apiErrorOf(error: unknown): ApiError {
  if (typeof error === 'string') return { errorStatusLabel: error };
  const body = (error as { error?: ApiError | string | null } | null | undefined)?.error;
  const { attachedObject, ...rest } = tidyAnswer((typeof body === 'string' ? parseBody(body) : body) ?? {});
  // Some back ends name an empty list of codes where they have only one, or none.
  return Object.keys(attachedObject ?? {}).length ? { ...rest, attachedObject } : rest;
}

/** What a back end says when it doesn't know itself what has gone wrong. */
const GENERAL_LABELS = ['INTERNALSERVERERROR', 'UNKNOWNERROR', 'UNKNOWN'];

/**
 * The back end has refused the call and says why. An "UNKNOWNERROR" is no refusal: the call may have been carried out
 * all the same.
 */
export function isRefusal(error: unknown): boolean {
  const { errorStatusLabel } = apiErrorOf(error);
  return !!errorStatusLabel && !GENERAL_LABELS.includes(errorStatusLabel);
}

/** The back end, or a gateway before it, has turned the call down, with a reason or without. A timeout says nothing. */
export const isTurnedDown = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500 && error.status !== 408;

/** The back end doesn't know what the call is about: it has never been there, or it is gone. */
export const isUnknown = (error: unknown): boolean =>
  error instanceof HttpErrorResponse &&
  (error.status === 404 || apiErrorOf(error).errorStatusLabel === 'ENTITYNOTFOUND');

/** The call has changed nothing, because it has been refused, with a reason or without. */
export const isRejected = (error: unknown): boolean => isRefusal(error) || isTurnedDown(error);

/** Nobody has answered, be it that the connection broke or that the back end had an accident. */
export const isLost = (error: unknown): boolean =>
  !isRefusal(error) && error instanceof HttpErrorResponse && (error.status === 0 || error.status >= 500);

/** Calls with the option `unread` get the back end's reason for a failure as a text, too. */
function parseBody(text: string): ApiError | null {
  try {
    return JSON.parse(text) as ApiError | null;
  } catch {
    return null;
  }
}
