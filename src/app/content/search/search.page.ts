import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-search',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.search" />`,
})
export class SearchPage {}
