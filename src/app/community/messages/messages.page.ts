import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-messages',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.messages" />`,
})
export class MessagesPage {}
