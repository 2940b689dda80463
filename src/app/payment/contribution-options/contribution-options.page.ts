import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-contribution-options',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.contribution" />`,
})
export class ContributionOptionsPage {}
