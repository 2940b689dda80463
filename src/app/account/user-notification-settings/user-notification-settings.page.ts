import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-user-notification-settings',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.notification-settings" />`,
})
export class UserNotificationSettingsPage {}
