/*
 * Shows the shared upcoming page with a text key for the cart, without logic of its own.
 */
import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-lottery-cart-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.lottery-cart" />`,
})
export class LotteryCartPage {}
