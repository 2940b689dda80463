import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-payment',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.payment" />`,
})
export class PaymentDefaultPage {}
