import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-subscription-options',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.memberships" />`,
})
export class SubscriptionOptionsPage {}
