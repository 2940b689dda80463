import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-order-overview',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.orders" />`,
})
export class OrderOverviewPage {}
