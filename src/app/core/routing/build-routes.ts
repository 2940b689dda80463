import type { Routes } from '@angular/router';

/** Every address of the app. */
export function buildRoutes(): Routes {
  return [
    {
      path: 'app/home',
      loadComponent: async () => (await import('@app/content/home/home.page')).HomePage,
    },
    { path: '', pathMatch: 'full', redirectTo: 'app/home' },
  ];
}
