import { registerLocaleData } from '@angular/common';
import germanFormats from '@angular/common/locales/de';
import britishFormats from '@angular/common/locales/en-GB';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, switchMap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { whenDownloadsRest } from '@app/core/streams';
import { initAction } from '@app/store/init.actions';
import { injectOnDemand } from '@app/store/inject-on-demand';

/** Everything that has to be there before the first page: the stored values, the language, the formats. */
@Injectable({ providedIn: 'root' })
export class AppInitService {
  private readonly storage = inject(StorageService);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly stripe$ = injectOnDemand(
    async () => (await import('@app/payment/stripe.provider')).StripeProvider,
  );
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  async init(): Promise<void> {
    this.store.dispatch(initAction(await this.storage.init()));

    const locale = await this.findSupportedLocale();
    globalThis.__localeId__ = locale;
    document.documentElement.lang = locale;
    registerFormats(locale);
    await this.loadTexts(languageOf(locale));

    // A failure is ignored here: a card payment loads Stripe again.
    whenDownloadsRest()
      .pipe(
        switchMap(() => this.stripe$),
        switchMap((stripe) => stripe.loadStripe()),
      )
      .subscribe({ error: () => undefined });
  }

  /** The user's own choice, else the device's locale, as far as the edition speaks the language. */
  async findSupportedLocale(): Promise<string> {
    const { SUPPORTED_LANGUAGES, DEFAULT_LANGUAGE } = this.saleschannelConfig().LANGUAGE;
    const wanted =
      (await this.storage.get<string>(StorageKey.KEY_LANGUAGE)) ??
      Intl.DateTimeFormat().resolvedOptions().locale;
    return (
      SUPPORTED_LANGUAGES.find((locale) => locale === wanted) ??
      SUPPORTED_LANGUAGES.find((locale) => languageOf(locale) === languageOf(wanted)) ??
      DEFAULT_LANGUAGE
    );
  }

  /** Texts that the language lacks come from the edition's own language; nothing waits for those. */
  private async loadTexts(language: string): Promise<void> {
    const { DEFAULT_LANGUAGE } = this.saleschannelConfig().LANGUAGE;
    this.translate.setFallbackLang(languageOf(DEFAULT_LANGUAGE)).subscribe();
    await firstValueFrom(this.translate.use(language));
  }
}

function languageOf(locale: string): string {
  return locale.slice(0, 2);
}

/** How dates and numbers are written. American English is built in; English otherwise means British. */
function registerFormats(locale: string): void {
  if (locale === 'en-US') return;
  registerLocaleData(languageOf(locale) === 'de' ? germanFormats : britishFormats, locale);
}
