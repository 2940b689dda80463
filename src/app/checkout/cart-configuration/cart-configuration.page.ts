import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-cart-configuration',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.cart" />`,
})
export class CartConfigurationPage {}
