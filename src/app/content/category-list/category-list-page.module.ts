import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: async () => (await import('./category-list.page')).CategoryListPage },
    ]),
  ],
})
export class CategoryListPageModule {}
