import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-friend-profile',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.friend" />`,
})
export class FriendProfilePage {}
