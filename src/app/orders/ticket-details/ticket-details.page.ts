import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-ticket-details',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.tickets" />`,
})
export class TicketDetailsPage {}
