import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-credit-redeem',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.credit-redeem" />`,
})
export class CreditRedeemPage {}
