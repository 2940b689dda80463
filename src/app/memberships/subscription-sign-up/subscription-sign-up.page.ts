import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-subscription-sign-up',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.membership-sign-up" />`,
})
export class SubscriptionSignUpPage {}
