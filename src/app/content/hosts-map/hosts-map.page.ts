import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-hosts-map',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.hosts-map" />`,
})
export class HostsMapPage {}
