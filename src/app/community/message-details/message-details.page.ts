import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-message-details',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.message" />`,
})
export class MessageDetailsPage {}
