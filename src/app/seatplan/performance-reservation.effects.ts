import { Injectable } from '@angular/core';

/** Follows. Keeps the reservation of a performance in step with the back end. */
@Injectable()
export class PerformanceReservationEffects {}
