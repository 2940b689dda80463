import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-host-container',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.host" />`,
})
export class HostContainerPage {}
