import { Component } from '@angular/core';

/** Follows. */
@Component({ selector: 'qz-official-payment-partner', template: '' })
export class OfficialPaymentPartnerComponent {}
