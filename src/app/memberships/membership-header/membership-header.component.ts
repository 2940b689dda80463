import { Component } from '@angular/core';

/** The picture above a membership's page, with the page's title on it. Only some editions have one. */
@Component({ selector: 'qz-membership-header', template: '<ng-content />' })
export class MembershipHeaderComponent {}
