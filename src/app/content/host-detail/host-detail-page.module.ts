import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: async () => (await import('./host-detail.page')).HostDetailPage },
    ]),
  ],
})
export class HostDetailPageModule {}
