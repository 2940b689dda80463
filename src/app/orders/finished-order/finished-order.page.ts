import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-finished-order',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.finished-order" />`,
})
export class FinishedOrderPage {}
