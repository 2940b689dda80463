/*
 * Renders nothing but the shared upcoming page, handing it the text key upcoming.events.
 */
import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-event-list-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.events" />`,
})
export class EventListPage {}
