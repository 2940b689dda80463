import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-generic-info-page',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.info" />`,
})
export class GenericInfoPage {}
