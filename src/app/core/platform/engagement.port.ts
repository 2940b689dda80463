/*
 * Connects the app with the native plugin registered as 'Engagement', in both directions. Outgoing
 * calls go through ignoreFailure, so a rejected call never reaches the caller. Incoming events are
 * taken from the document and offered as streams, independent of the plugin object.
 */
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
  setOptOut(options: { optOut: boolean }): Promise<void>;
}

const engagement = registerPlugin<EngagementPlugin>('Engagement');

/** CleverTap, the service behind push and in-app messages. Its failures are ignored, and a browser doesn't have it. */
@Injectable({ providedIn: 'root' })
export class EngagementPort {
  /** CleverTap reports by events on the document, not through plugin listeners. */
  readonly pushOpened$ = fromEvent(document, 'onPushNotification') as Observable<{ notification?: Fields }>;
  /**
   * The listener is added on subscription and nothing is replayed, so an event dispatched earlier
   * is missed. The cast only describes the expected fields and checks nothing at run time.
   */
  readonly inAppButtonClicked$ = fromEvent(document, 'onCleverTapInAppButtonClick') as Observable<{
    customExtras?: Fields;
  }>;
  readonly inAppDismissed$ = fromEvent(document, 'onCleverTapInAppNotificationDismissed');

  notifyDeviceReady(): void {
    // With void the promise is dropped on purpose: the caller can't wait for the call, and the
    // catch inside ignoreFailure prevents an unhandled rejection.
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

  /**
   * Unlike the methods that return nothing, this one lets the caller wait for the end. It resolves
   * after a failure too, so it doesn't tell whether registering worked.
   */
  registerPush(): Promise<void> {
    return ignoreFailure(engagement.registerPush());
  }

  setProfile(profile: Fields): Promise<void> {
    return ignoreFailure(engagement.profileSet(profile));
  }

  setOptOut(optOut: boolean): void {
    void ignoreFailure(engagement.setOptOut({ optOut }));
  }
}

/**
 * Turns a rejection into a normal result of undefined. It sees only the promise, so an error
 * thrown before there is one would still reach the caller.
 */
function ignoreFailure(call: Promise<void>): Promise<void> {
  return call.catch(() => undefined);
}
