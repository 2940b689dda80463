import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-user',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.user" />`,
})
export class UserPage {}
