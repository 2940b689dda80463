import { Component } from '@angular/core';

/** Follows. The seat plan of one performance of a package. */
@Component({ selector: 'qz-seatplan-package', template: '' })
export class SeatplanPackageComponent {}
