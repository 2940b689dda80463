/*
 * Renders the legal paragraph of a lottery entry, with buttons that open the terms and conditions
 * and, if configured, the lottery rules. The sentence is put together from five translated pieces,
 * because the buttons stand in the middle of it. Pieces 3 and 4 belong to the rules and vanish
 * together with them.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LegalTextService } from '@app/account/legal-text/legal-text.service';
import { injectOpenInfoPage } from '@app/content/generic-info/open-info-page';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { LegalTextType } from '@app/core/records';

/** The terms that apply to an entry. */
@Component({
  selector: 'qz-lottery-tos',
  imports: [TranslatePipe],
  template: `
    <h2>{{ 'lottery-payment.tos.title' | translate }}</h2>
    <p>
      {{ 'lottery-payment.legal.text.1' | translate }}
      <button type="button" (click)="openTOS()">{{ 'lottery-payment.legal.text.2' | translate }}</button>
      @if (rulesId(); as rulesId) {
        {{ 'lottery-payment.legal.text.3' | translate }}
        <button type="button" (click)="openLotteryRules(rulesId)">
          {{ 'lottery-payment.legal.text.4' | translate }}
        </button>
      }
      {{ 'lottery-payment.legal.text.5' | translate: { legalName: config().legalName } }}
    </p>
  `,
  styles: `
    :host {
      display: block;
      padding-inline: var(--qz-platform-spacing);
    }
  `,
  styleUrl: '../../shared/text-link.css',
})
export class LotteryTosComponent {
  private readonly legalTextService = inject(LegalTextService);
  protected readonly config = inject(SALESCHANNEL_CONFIG);
  /**
   * The injected function is itself the click handler, and the template passes it the id.
   */
  protected readonly openLotteryRules = injectOpenInfoPage();

  /**
   * Undefined if the page isn't configured, which hides the rules. As a computed signal it follows
   * changes of the configuration.
   */
  protected readonly rulesId = computed(
    () => this.config().APP_CONFIG.pages.lotteryTermsOfService?.queryItemIdForInfoPage,
  );

  protected openTOS(): void {
    void this.legalTextService.open(LegalTextType.TERMS_AND_CONDITIONS);
  }
}
