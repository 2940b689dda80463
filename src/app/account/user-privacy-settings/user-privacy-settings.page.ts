import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-user-privacy-settings',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.privacy-settings" />`,
})
export class UserPrivacySettingsPage {}
