import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-cart-configuration',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.cart" />`,
})
export class CartConfigurationPage {}
