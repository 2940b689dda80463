import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-user-display-settings',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.display-settings" />`,
})
export class UserDisplaySettingsPage {}
