import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-ticket-details',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.tickets" />`,
})
export class TicketDetailsPage {}
