import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-contribution-options',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.contribution" />`,
})
export class ContributionOptionsPage {}
