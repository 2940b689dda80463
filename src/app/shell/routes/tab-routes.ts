import type { Route, Routes } from '@angular/router';
import { HomePage } from '@app/content/home/home.page';
import * as pages from './lazy-pages';

/** A tab's address. Its first child, with the empty path, is the tab's own page. */
export type TabRoute = Route & { children: Routes };

/** The page of a tab draws its header without a back button. */
const data = { rootPage: true };

/** An edition's configuration decides which tabs the tab bar offers; the others can still be opened by address. */
export const tabRoutes: TabRoute[] = [
  // Nearly every start leads here. Fetched apart, the page would be two dozen small files and several round trips.
  { path: 'home', children: [{ path: '', component: HomePage }] },
  { path: 'calendar', children: [{ path: '', loadChildren: pages.calendarPageModule }] },
  { path: 'calendar-list-tab', children: [{ path: '', loadComponent: pages.calendarListTabPage }] },
  { path: 'my-events', children: [{ path: '', loadChildren: pages.myEventsPageModule }] },
  { path: 'community', children: [{ path: '', loadChildren: pages.communityPageModule }] },
  { path: 'hosts', children: [{ path: '', loadChildren: pages.hostListPageModule }] },
  { path: 'hosts-map', children: [{ path: '', loadChildren: pages.hostsMapPageModule }] },
  { path: 'favourites', children: [{ path: '', loadComponent: pages.favouritesListPage }] },
  { path: 'user', children: [{ path: '', loadChildren: pages.userPagePageModule }] },
  { path: 'order-overview', children: [{ path: '', data, loadChildren: pages.orderOverviewPageModule }] },
  { path: 'lottery', children: [{ path: '', data, loadChildren: pages.lotteryFeatureModule }] },
];
