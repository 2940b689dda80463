/*
 * Shows `FriendProfilePage` at the empty path below the route that loads this module.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { FriendProfilePage } from './friend-profile.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: FriendProfilePage }])],
})
export class FriendProfilePageModule {}
