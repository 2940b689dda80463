import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-subscription-info',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.membership" />`,
})
export class SubscriptionInfoEventPage {}
