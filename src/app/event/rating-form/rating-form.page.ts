import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-rating-form',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.rating-form" />`,
})
export class RatingFormPage {}
