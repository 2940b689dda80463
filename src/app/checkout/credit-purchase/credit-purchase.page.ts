import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-credit-purchase',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.credit-purchase" />`,
})
export class CreditPurchasePage {}
