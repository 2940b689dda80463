import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-referral-landing',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.referral-landing" />`,
})
export class ReferralLandingPage {}
