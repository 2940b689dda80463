import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      {
        path: '',
        loadComponent: async () => (await import('./query-item-landing.page')).QueryItemLandingPage,
      },
    ]),
  ],
})
export class QueryItemLandingPageModule {}
