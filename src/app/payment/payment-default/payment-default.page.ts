import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-payment',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.payment" />`,
})
export class PaymentDefaultPage {}
