/*
 * Puts together the legal part of the payment page from the payment info and the configuration of
 * the sales channel. The configuration decides whether the partner's own terms are linked, and the
 * payment info whether there is a partner to show. Acceptance of the terms goes up to the parent
 * as an output, while details open in a modal.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { PartnerInformation, PaymentInfo } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { FaqLineComponent } from './faq-line.component';
import { NewsletterBoxComponent } from './newsletter-box.component';
import { TermsBoxComponent } from './terms-box.component';
import { TermsSentenceComponent } from './terms-sentence.component';

/** What the buyer agrees to: who sells the tickets, which terms apply, and where the data go. */
@Component({
  selector: 'qz-payment-agb',
  imports: [
    FaqLineComponent,
    IonButton,
    NewsletterBoxComponent,
    SafeHtmlPipe,
    TermsBoxComponent,
    TermsSentenceComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-agb.component.html',
  styleUrls: ['./legal-line.css', './payment-agb.component.css'],
})
export class PaymentAgbComponent {
  private readonly openModal = injectOpenModal();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly paymentInfo = input.required<PaymentInfo>();
  /**
   * False is just the starting value: the newsletterSend of the payment info replaces it, even
   * where the newsletter box is hidden.
   */
  readonly newsletterModel = model(false);
  readonly termsAndConditionsAccepted = model(false);
  /**
   * Emits true during the first render unless the page settings ask for explicit approval. Where
   * they do, it starts with false and follows the check box with each tap.
   */
  readonly acceptedTermsAndConditions = output<boolean>();

  protected readonly names = computed(() => ({ legalName: this.saleschannelConfig().legalName }));
  /**
   * Depends on the configuration alone, so it can be true for a voucher, which has no partner.
   */
  protected readonly hasPartnerTerms = computed(() => !!this.saleschannelConfig().PARTNER_TC_LINK);
  /** A voucher has no organiser. */
  protected readonly partner = computed(
    () => this.paymentInfo().eventInfo?.additionalEventInfo?.partnerInformation,
  );

  /**
   * Takes the partner as an argument because the computed one may be undefined, while the modal
   * requires it. The modal's component is loaded on the first tap.
   */
  protected openPartnerDetails(partner: PartnerInformation): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('../partner-legal/partner-legal.component')).PartnerLegalComponent,
      componentProps: { partner },
    }));
  }
}
