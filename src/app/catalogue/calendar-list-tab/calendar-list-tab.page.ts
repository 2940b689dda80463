import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-calendar-list-tab',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.calendar-list" />`,
})
export class CalendarListTabPage {}
