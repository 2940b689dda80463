import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-package-list',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.packages" />`,
})
export class PackageListPage {}
