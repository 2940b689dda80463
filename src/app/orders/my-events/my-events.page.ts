import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-my-events',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.my-events" />`,
})
export class MyEventsPage {}
