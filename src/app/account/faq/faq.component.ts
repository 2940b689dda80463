import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-faq',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.faq" />`,
})
export class FaqComponent {}
