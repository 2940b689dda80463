import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-package-reservation-container',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.package-reservation" />`,
})
export class PackageReservationContainerPage {}
