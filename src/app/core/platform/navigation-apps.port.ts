import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

/** The texts of the launcher's two questions: which app, and whether always that one. */
export interface NavigatorOptions {
  appSelection: { header: string; cancel: string };
  rememberChoice: { header: string; body: string; yes: string; no: string };
}

interface NavigationAppsPlugin {
  navigate(options: NavigatorOptions & { destination: string }): Promise<void>;
}

const plugin = registerPlugin<NavigationAppsPlugin>('NavigationApps');

/** The phone's own navigation apps. */
@Injectable({ providedIn: 'root' })
export class NavigationAppsPort {
  /** Opens a navigation app with the route to an address. */
  navigate(destination: string, options: NavigatorOptions): Promise<void> {
    return plugin.navigate({ ...options, destination });
  }
}
