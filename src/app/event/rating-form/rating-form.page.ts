import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-rating-form',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.rating-form" />`,
})
export class RatingFormPage {}
