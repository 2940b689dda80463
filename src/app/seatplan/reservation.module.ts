/*
 * Routes to a seat plan page and a best-seat page, each for one event and performance, and
 * redirects the empty path to the home page. Each page's code loads on its first visit.
 */
import { NgModule } from '@angular/core';
import { mapToCanActivate, RouterModule } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { QueueItService } from './queue-it.service';
import { SeatplanEffects } from './seatplan.effects';

/**
 * Both routes share this guard, which has the router call canActivate on the injected service.
 */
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
  // They draw, so they come with the plans. Nothing needs them while none is open.
  providers: [provideEffects(SeatplanEffects)],
})
export class ReservationModule {}
