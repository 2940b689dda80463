import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-referral-landing',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.referral-landing" />`,
})
export class ReferralLandingPage {}
