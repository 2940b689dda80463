import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-finished-order-subscription',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.finished-membership" />`,
})
export class FinishedOrderSubscriptionPage {}
