import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-rating',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.ratings" />`,
})
export class RatingPage {}
