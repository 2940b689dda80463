import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-query-item-landing-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.highlight" />`,
})
export class QueryItemLandingPage {}
