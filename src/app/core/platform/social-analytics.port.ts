/*
 * Passes events and the tracking setting on to a native plugin. Both methods return at once, so a
 * caller learns neither when a call ends nor whether it worked.
 */
import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

type Fields = Readonly<Record<string, unknown>>;

interface SocialAnalyticsPlugin {
  logEvent(event: { name: string; parameters?: Fields; valueToSum?: number }): Promise<void>;
  setAdvertiserTrackingEnabled(options: { enabled: boolean }): Promise<void>;
}

const plugin = registerPlugin<SocialAnalyticsPlugin>('SocialAnalytics');

/** Facebook's analytics. Its failures are ignored, and a browser doesn't have it. */
@Injectable({ providedIn: 'root' })
export class SocialAnalyticsPort {
  logEvent(name: string, parameters?: Fields, valueToSum?: number): void {
    // Without the catch, a failed call would show up as an unhandled rejection.
    plugin.logEvent({ name, parameters, valueToSum }).catch(() => undefined);
  }

  setAdvertiserTrackingEnabled(enabled: boolean): void {
    plugin.setAdvertiserTrackingEnabled({ enabled }).catch(() => undefined);
  }
}
