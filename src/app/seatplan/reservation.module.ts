import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', pathMatch: 'full', redirectTo: '/app/home' },
      {
        path: 'seatplan/:eventId/:performanceId',
        loadComponent: async () => (await import('./seatplan/seatplan.page')).SeatplanPage,
      },
      {
        path: 'bestseat/:eventId/:performanceId',
        loadComponent: async () => (await import('./best-seat/best-seat.page')).BestSeatPage,
      },
    ]),
  ],
})
export class ReservationModule {}
