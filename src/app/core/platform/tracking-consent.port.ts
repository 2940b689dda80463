import { Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

/** An iPhone's answer to whether the app may follow its user, as the system numbers it. */
export const TrackingStatus = { NotDetermined: 0, Restricted: 1, Denied: 2, Authorised: 3 } as const;
export type TrackingStatus = (typeof TrackingStatus)[keyof typeof TrackingStatus];

interface TrackingConsentPlugin {
  getTrackingStatus(): Promise<{ status: TrackingStatus }>;
  requestTracking(): Promise<{ status: TrackingStatus }>;
}

const NAME = 'TrackingConsent';
const plugin = registerPlugin<TrackingConsentPlugin>(NAME);

/** The system's own question about tracking. Only on an iPhone, and only in shells that bring the plugin. */
@Injectable({ providedIn: 'root' })
export class TrackingConsentPort {
  isAvailable(): boolean {
    return Capacitor.isPluginAvailable(NAME);
  }

  async getStatus(): Promise<TrackingStatus> {
    return (await plugin.getTrackingStatus()).status;
  }

  /** Shows the system's question, once per installation; afterwards it only repeats the answer. */
  async request(): Promise<TrackingStatus> {
    return (await plugin.requestTracking()).status;
  }
}
