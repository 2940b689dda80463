import { Component } from '@angular/core';

/** Follows. Stands in while a plan loads. */
@Component({ selector: 'qz-loading', template: '' })
export class LoadingComponent {}
