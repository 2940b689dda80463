import { Injectable } from '@angular/core';

/** Follows. Turns chosen seats into a reservation. */
@Injectable()
export class CartEffects {}
