import { Component } from '@angular/core';

/** Never shown: the guard of unknown addresses lets nobody in. The router only wants a page there. */
@Component({ selector: 'qz-404', template: '' })
export class RouteNotFoundComponent {}
