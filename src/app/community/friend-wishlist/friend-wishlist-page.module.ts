/*
 * Puts the friend's wish list at the empty path below wherever the module is mounted.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { FriendWishlistPage } from './friend-wishlist.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: FriendWishlistPage }])],
})
export class FriendWishlistPageModule {}
