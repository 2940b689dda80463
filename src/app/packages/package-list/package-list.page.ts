import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/shared/components/upcoming-page/upcoming-page.component';

@Component({
  selector: 'qz-page-package-list',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.packages" />`,
})
export class PackageListPage {}
