/*
 * Puts the ticket details page at the empty path of its parent route.
 */
import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { TicketDetailsPage } from './ticket-details.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: TicketDetailsPage }])],
})
export class TicketDetailsModule {}
