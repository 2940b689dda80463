import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import type { Observable } from 'rxjs';
import { fromEvent } from 'rxjs';

type Fields = Readonly<Record<string, unknown>>;

interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  /** 3 is the system's default: it sounds, but doesn't cover what is on the screen. */
  importance: number;
  showBadge: boolean;
}

interface EngagementPlugin {
  notifyDeviceReady(): Promise<void>;
  setDebugLevel(options: { level: number }): Promise<void>;
  createNotificationChannel(channel: NotificationChannel): Promise<void>;
  recordEvent(event: { name: string; properties?: Fields }): Promise<void>;
  registerPush(): Promise<void>;
  profileSet(profile: Fields): Promise<void>;
}

const engagement = registerPlugin<EngagementPlugin>('Engagement');

/** The service behind push and in-app messages. Its failures concern nobody, and it is missing in a browser. */
@Injectable({ providedIn: 'root' })
export class EngagementPort {
  /** The service reports on the document, not as a plugin does. */
  readonly pushOpened$ = fromEvent(document, 'onPushNotification') as Observable<{ notification?: Fields }>;
  readonly inAppButtonClicked$ = fromEvent(document, 'onCleverTapInAppButtonClick') as Observable<{
    customExtras?: Fields;
  }>;
  readonly inAppDismissed$ = fromEvent(document, 'onCleverTapInAppNotificationDismissed');

  notifyDeviceReady(): void {
    void ignoreFailure(engagement.notifyDeviceReady());
  }

  setDebugLevel(level: number): void {
    void ignoreFailure(engagement.setDebugLevel({ level }));
  }

  createNotificationChannel(channel: NotificationChannel): void {
    void ignoreFailure(engagement.createNotificationChannel(channel));
  }

  recordEvent(name: string, properties?: Fields): void {
    void ignoreFailure(engagement.recordEvent({ name, properties }));
  }

  registerPush(): Promise<void> {
    return ignoreFailure(engagement.registerPush());
  }

  setProfile(profile: Fields): Promise<void> {
    return ignoreFailure(engagement.profileSet(profile));
  }
}

function ignoreFailure(call: Promise<void>): Promise<void> {
  return call.catch(() => undefined);
}
