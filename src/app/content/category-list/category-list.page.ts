import { Component } from '@angular/core';
import { UpcomingPageComponent } from '@app/core/routing/upcoming-page.component';

@Component({
  selector: 'qz-page-category-list',
  imports: [UpcomingPageComponent],
  template: `<qz-upcoming-page text="upcoming.categories" />`,
})
export class CategoryListPage {}
