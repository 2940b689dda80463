/*
 * Draws a line of text whose button opens the FAQ in a modal, and loads the FAQ component when it
 * is tapped.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { injectOpenModal } from '@app/store/overlays/open-modal';

/** Leads whoever still has a question to the answers. */
@Component({
  selector: 'qz-faq-line',
  imports: [TranslatePipe],
  template: `
    <p>
      {{ 'payment.legal.questionsleft' | translate }}
      {{ 'payment.legal.checkfaqp1' | translate }}
      <button type="button" (click)="openFaq()">{{ 'payment.legal.checkfaqp2' | translate }}</button>
      {{ 'payment.legal.checkfaqp3' | translate }}
    </p>
  `,
  styleUrls: ['../../shared/text-link.css', './legal-line.css'],
})
export class FaqLineComponent {
  private readonly openModal = injectOpenModal();

  /**
   * The import runs inside the callback, so showing this line doesn't load the FAQ. The returned
   * promise is not awaited by the template.
   */
  protected openFaq(): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('@app/account/faq/faq.component')).FaqComponent,
    }));
  }
}
