import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalActions } from '@app/store/overlays/modal.actions';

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
  private readonly store = inject(Store);

  protected async openFaq(): Promise<void> {
    const { FaqComponent: component } = await import('@app/account/faq/faq.component');
    this.store.dispatch(ModalActions.create({ options: { component } }));
  }
}
