import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-community-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.community" />`,
})
export class CommunityPage {}
