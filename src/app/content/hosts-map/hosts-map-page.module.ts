import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: async () => (await import('./hosts-map.page')).HostsMapPage },
    ]),
  ],
})
export class HostsMapPageModule {}
