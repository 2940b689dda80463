import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-finished-order-subscription',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.finished-membership" />`,
})
export class FinishedOrderSubscriptionPage {}
