import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-best-seat-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.best-seat" />`,
})
export class BestSeatPage {}
