import { Injectable } from '@angular/core';

/** Follows. Works while a seat plan is open. */
@Injectable()
export class SeatplanEffects {}
