import { Injectable } from '@angular/core';

/** Follows. */
@Injectable()
export class QuotaEffects {}
