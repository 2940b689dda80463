import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, contentChild, input, TemplateRef } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cardOutline } from 'ionicons/icons';
import type { PaymentProcessingType } from '@app/core/records';
import { METHOD_LABELS } from './method-labels';

/** A way to pay as a row with its radio. While it is chosen, the template in the element is drawn below. */
@Component({
  selector: 'qz-payment-method',
  imports: [IonIcon, IonItem, IonRadio, NgTemplateOutlet, TranslatePipe],
  templateUrl: './payment-method.component.html',
  styleUrl: './payment-method.component.css',
})
export class PaymentMethodComponent {
  readonly type = input.required<keyof typeof METHOD_LABELS>();
  /** The chosen method. */
  readonly radioControl = input.required<PaymentProcessingType | null>();
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly details = contentChild(TemplateRef);
  protected readonly label = computed(() => METHOD_LABELS[this.type()]);

  constructor() {
    addIcons({ cardOutline });
  }
}
