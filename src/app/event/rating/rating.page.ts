import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-rating',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.ratings" />`,
})
export class RatingPage {}
