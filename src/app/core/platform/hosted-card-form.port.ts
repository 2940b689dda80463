import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import type { CreditCardCheckResponse } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import type { HostedForm, Payone } from './payone';
import { ScriptLoader } from './script-loader';

/** Payone's card fields. The app never sees a card number, only the token that stands for it. */
@Injectable({ providedIn: 'root' })
export class HostedCardFormPort {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);

  async load(): Promise<Payone> {
    const { payoneScriptUrl: url } = this.saleschannelConfig().services;
    if (!globals.Payone && url) {
      await this.scripts.load(url);
      if (!globals.Payone) this.scripts.forget(url);
    }
    if (!globals.Payone) throw new Error('The hosted card form has not arrived.');
    return globals.Payone;
  }

  /** Sends what was entered to Payone, and gives its verdict. */
  check$(form: HostedForm): Observable<CreditCardCheckResponse> {
    return new Observable((subscriber) => {
      // The answer to a check that was given up may still come. It must not pass for the answer to this one.
      let name = 'processPayoneResponse';
      for (let number = 2; name in globals; number++) name = `processPayoneResponse${number}`;
      globals[name] = (response: CreditCardCheckResponse) => {
        delete globals[name];
        subscriber.next(response);
        subscriber.complete();
      };
      form.creditCardCheck(name);
    });
  }
}

const globals = window as unknown as { Payone?: Payone; [callback: string]: unknown };
