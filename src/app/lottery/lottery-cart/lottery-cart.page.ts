import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-lottery-cart-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.lottery-cart" />`,
})
export class LotteryCartPage {}
