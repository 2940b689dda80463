import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-seatplan',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.seatplan" />`,
})
export class SeatplanPage {}
