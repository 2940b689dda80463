import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-subscription-options',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.memberships" />`,
})
export class SubscriptionOptionsPage {}
