import { Component, input } from '@angular/core';
import type { PartnerInformation } from '@app/core/records';

/** Follows. The rules of a house, which the buyer has to accept. */
@Component({ selector: 'qz-entry-regulations-modal', template: '' })
export class EntryRegulationsModalComponent {
  readonly partnerInformation = input.required<PartnerInformation>();
}
