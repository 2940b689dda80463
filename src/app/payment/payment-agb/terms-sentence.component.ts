/*
 * Builds the paragraph that names the terms of a purchase, with buttons that open them. The
 * configuration of the sales channel picks the wording: with a partner link there is a second
 * button for the partner's terms, without one just the operator's. Both wordings take the legal
 * name from the same configuration. It is read through a signal, so the sentence follows when the
 * configuration changes.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LegalTextService } from '@app/account/legal-text/legal-text.service';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { LegalTextType } from '@app/core/records';

/** Whose terms apply, with links to them: the operator's, and in some editions the organiser's too. */
@Component({
  selector: 'qz-terms-sentence',
  imports: [TranslatePipe],
  template: `
    <p>
      @if (partnerTermsLink(); as link) {
        {{ 'payment.legal.agb.partner.text.1' | translate }}
        <button type="button" (click)="openAgb()">
          {{ 'payment.legal.agb.partner.text.2' | translate }}
        </button>
        {{ 'payment.legal.agb.partner.text.3' | translate: names() }}
        <button type="button" (click)="openPartnerAgb(link)">
          {{ 'payment.legal.agb.partner.text.4' | translate }}
        </button>
        {{ 'payment.legal.agb.partner.text.5' | translate }}
      } @else {
        {{ 'payment.legal.agb.firstparty.1' | translate }}
        <button type="button" (click)="openAgb()">{{ 'payment.legal.agb.firstparty.2' | translate }}</button>
        {{ 'payment.legal.agb.firstparty.3' | translate: names() }}
      }
    </p>
  `,
  styleUrls: ['../../shared/text-link.css', './legal-line.css'],
})
export class TermsSentenceComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly legalTextService = inject(LegalTextService);
  private readonly systemBrowser = inject(SystemBrowserPort);

  protected readonly partnerTermsLink = computed(() => this.saleschannelConfig().PARTNER_TC_LINK);
  protected readonly names = computed(() => ({ legalName: this.saleschannelConfig().legalName }));

  protected openAgb(): void {
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }

  /**
   * The template hands over the link it has just tested, so there is no second check here.
   */
  protected openPartnerAgb(link: string): void {
    void this.systemBrowser.open(link);
  }
}
