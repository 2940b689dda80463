/*
 * Supplies the campaign as a resource and turns its figures into parameters for translated texts.
 * Both functions call `inject`, so they must run in an injection context, such as a field
 * initializer; the function that the second one returns can be called anywhere later.
 */
import { CurrencyPipe } from '@angular/common';
import { DEFAULT_CURRENCY_CODE, inject, LOCALE_ID } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { ReferralCampaign } from '@app/core/records';
import { DeepLinkProvider } from './deep-link.provider';

/** What an invitation is worth in this edition. */
export function injectReferralCampaign() {
  const deepLinkProvider = inject(DeepLinkProvider);
  return rxResource({ stream: () => deepLinkProvider.getDefaultCampaignInformation$() });
}

/** The parameters of all texts about a campaign. */
export function injectCampaignTexts(): (campaign: ReferralCampaign) => Record<string, unknown> {
  // Built by hand from the locale and the default currency. The latter steps in where a campaign
  // has no currency.
  const currencyPipe = new CurrencyPipe(inject(LOCALE_ID), inject(DEFAULT_CURRENCY_CODE));
  // Read once, so a later change of the configuration doesn't reach texts made by this function.
  const { AppName: appName } = inject(SALESCHANNEL_CONFIG)();
  return ({ rewardSender, rewardReceiver, defaultMinimumPayment, maxUsesPerLink, currency }) => {
    const format = (amount: number) => currencyPipe.transform(amount, currency);
    return {
      appName,
      rewardSender: format(rewardSender),
      rewardReceiver: format(rewardReceiver),
      minimumPayment: format(defaultMinimumPayment),
      maxUsesPerLink,
    };
  };
}
