import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-referral',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.referral" />`,
})
export class ReferralPage {}
