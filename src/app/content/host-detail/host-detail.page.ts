import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-host-detail',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.host-detail" />`,
})
export class HostDetailPage {}
