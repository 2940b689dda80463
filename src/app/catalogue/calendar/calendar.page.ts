import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-calendar-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.calendar" />`,
})
export class CalendarPage {}
