import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-friend-wishlist',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.friend-wishlist" />`,
})
export class FriendWishlistPage {}
