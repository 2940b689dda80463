/*
 * Draws the newsletter check box and keeps it in step with the payment info. A tap changes the
 * model through the two-way binding and dispatches the choice to the store. In the other
 * direction, each new payment info overwrites the model, so the payment info has the last word.
 */
import { Component, computed, effect, inject, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { PaymentInfo } from '@app/core/records';
import { PaymentActions } from '@app/store/payment/payment.actions';

/** Asks whether the organiser may send news by e-mail. Draws nothing where there is none, or the edition doesn't ask. */
@Component({
  selector: 'qz-newsletter-box',
  imports: [FormsModule, IonCheckbox, IonItem, TranslatePipe],
  template: `
    @if (isOffered()) {
      <ion-item lines="none">
        <ion-checkbox
          justify="start"
          labelPlacement="end"
          [(ngModel)]="newsletterModel"
          (ngModelChange)="updateNewsletter($event)"
        >
          {{ 'payment.legal.partner.newsletter1' | translate }}
          {{ paymentInfo().eventInfo?.basicEventInfo?.partnerName }}
          {{ 'payment.legal.partner.newsletter2' | translate }}
        </ion-checkbox>
      </ion-item>
    }
  `,
  styleUrl: './consent-box.css',
})
export class NewsletterBoxComponent {
  private readonly store = inject(Store);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly paymentInfo = input.required<PaymentInfo>();
  readonly newsletterModel = model(false);

  /**
   * Without an event there is nobody to send news. The setting is optional: where paymentPage or
   * the flag is missing, the box is offered.
   */
  protected readonly isOffered = computed(
    () =>
      !!this.paymentInfo().eventInfo &&
      !this.saleschannelConfig().APP_CONFIG.pages.paymentPage?.hidePartnerNewsletter,
  );

  /**
   * The effect runs again when paymentInfo becomes another object, even one with equal content,
   * and then replaces what was ticked. A missing newsletterSend counts as unticked. It doesn't
   * depend on isOffered, so the model is also set while no box is drawn.
   */
  constructor() {
    // The order sends what the payment info says, so the box shows that.
    effect(() => this.newsletterModel.set(!!this.paymentInfo().newsletterSend));
  }

  /**
   * Leaves the model alone, as the binding has already changed it. Only the store still has to
   * hear of the choice.
   */
  protected updateNewsletter(sendNewsletter: boolean): void {
    this.store.dispatch(PaymentActions.toggleNewsletter({ sendNewsletter }));
  }
}
