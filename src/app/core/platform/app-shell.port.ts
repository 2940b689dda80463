import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import type { AppState } from '@app/core/records';
import { pluginEvents } from './plugin-events';

/** The app as the system sees it. In a browser its state follows the visibility of the page. */
@Injectable({ providedIn: 'root' })
export class AppShellPort {
  readonly stateChanges$ = pluginEvents<AppState>((listener) => App.addListener('appStateChange', listener));

  exitApp(): Promise<void> {
    return App.exitApp();
  }
}
