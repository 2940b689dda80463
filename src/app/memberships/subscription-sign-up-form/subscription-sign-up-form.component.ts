import { booleanAttribute, Component, input, output } from '@angular/core';
import type { IdDocumentType } from '@app/core/records';

/** Asks for the data that prove somebody's right to a membership. A modal closes with the `model`. */
@Component({ selector: 'qz-subscription-sign-up-form', template: '' })
export class SubscriptionSignUpFormComponent {
  readonly documentType = input.required<IdDocumentType>();
  readonly embedded = input(false, { transform: booleanAttribute });
  readonly qzSend = output<Record<string, unknown>>();
}
