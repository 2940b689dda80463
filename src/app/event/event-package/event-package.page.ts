import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-event-package-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.event" />`,
})
export class EventPackagePage {}
