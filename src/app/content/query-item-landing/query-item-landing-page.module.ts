/*
 * Registers the landing page as a child route, with forChild so that no second router is provided.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { QueryItemLandingPage } from './query-item-landing.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: QueryItemLandingPage }])],
})
export class QueryItemLandingPageModule {}
