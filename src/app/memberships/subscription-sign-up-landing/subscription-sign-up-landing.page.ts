import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-subscription-sign-up-landing',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.membership-benefits" />`,
})
export class SubscriptionSignUpLandingPage {}
