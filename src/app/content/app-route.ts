/** An `appRoute` is either a whole path, or the name of a page that shows the tile which leads there. */
export function isWholePath(appRoute: string): boolean {
  return appRoute.includes('/');
}

/**
 * Where an `appRoute` of the back end leads. Editors write it from the app's root, beginning with "/" or "app/", or else
 * from `base`: the way to the root of the tab, or "/" outside the tabs.
 */
export function resolveAppRoute(appRoute: string, base: string): string {
  if (appRoute.startsWith('/')) return appRoute;
  return `${appRoute.startsWith('app/') ? '/' : base}${appRoute}`;
}
