/*
 * Opens a destination in a navigation app on a phone, and tells browser users that this works only
 * in the app. The call to the port is wrapped twice: `untilBack` goes around the promise, and
 * `whileLoading` shows the loading indicator around the whole. Failures end in the console, so
 * callers of `openMap` need not handle them.
 */
import { inject, Injectable } from '@angular/core';
import { defer, firstValueFrom } from 'rxjs';
import { injectText } from '../overlays/inject-text';
import { injectTellOnlyInApp } from '../overlays/only-in-app';
import { injectWhileLoading } from '../overlays/while-loading';
import type { NavigatorOptions } from '../platform/navigation-apps.port';
import { NavigationAppsPort } from '../platform/navigation-apps.port';
import { untilBack } from '../platform/patience';
import { RUNTIME } from '../platform/runtime';

/** Leads people to the venue with the navigation app of their choice. */
@Injectable({ providedIn: 'root' })
export class MapNavigatorService {
  private readonly runtime = inject(RUNTIME);
  private readonly text = injectText();
  private readonly tellOnlyInApp = injectTellOnlyInApp();
  private readonly whileLoading = injectWhileLoading();
  private readonly navigationApps = inject(NavigationAppsPort);

  async openMap(destination: string): Promise<void> {
    if (!this.runtime.isNative) return this.tellOnlyInApp();
    try {
      // `defer` puts off the call until `whileLoading` subscribes. Without it, `navigate` would
      // start while this line runs, before the loading indicator is there.
      const visit$ = defer(() =>
        untilBack(this.navigationApps.navigate(destination, this.getNavigatorOptions())),
      );
      // Subscribing is what sets everything going. The promise of `navigate` yields one value,
      // even if it is undefined, and that settles the wait.
      await firstValueFrom(this.whileLoading(visit$));
    } catch (error) {
      console.warn('No navigation app was opened', error);
    }
  }

  /**
   * Texts are looked up anew for each visit, so they follow the language in use at that moment.
   */
  getNavigatorOptions(): NavigatorOptions {
    const text = (key: string) => this.text(`map.${key}`);
    return {
      appSelection: { header: text('appselection.header'), cancel: text('appselection.cancel') },
      rememberChoice: {
        header: text('rememberchoice.header'),
        body: text('rememberchoice.body'),
        yes: text('rememberchoice.yes'),
        no: text('rememberchoice.no'),
      },
    };
  }
}
