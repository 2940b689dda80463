import { NgModule } from '@angular/core';
import { mapToCanActivate, RouterModule } from '@angular/router';
import { QueueItService } from './queue-it.service';

const canActivate = mapToCanActivate([QueueItService]);

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', pathMatch: 'full', redirectTo: '/app/home' },
      {
        path: 'seatplan/:eventId/:performanceId',
        canActivate,
        loadComponent: async () => (await import('./seatplan/seatplan.page')).SeatplanPage,
      },
      {
        path: 'bestseat/:eventId/:performanceId',
        canActivate,
        loadComponent: async () => (await import('./best-seat/best-seat.page')).BestSeatPage,
      },
    ]),
  ],
})
export class ReservationModule {}
