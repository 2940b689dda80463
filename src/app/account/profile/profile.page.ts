import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-profile',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.profile" />`,
})
export class ProfilePage {}
