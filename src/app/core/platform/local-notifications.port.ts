import { Injectable } from '@angular/core';
import type { ActionPerformed } from '@capacitor/local-notifications';
import { LocalNotifications } from '@capacitor/local-notifications';
import { map } from 'rxjs';
import { pluginEvents } from './plugin-events';

/** Notifications that the phone itself shows at a set time. */
@Injectable({ providedIn: 'root' })
export class LocalNotificationsPort {
  /** The id of each notification that the user acts on. */
  readonly opened$ = pluginEvents<ActionPerformed>((listener) =>
    LocalNotifications.addListener('localNotificationActionPerformed', listener),
  ).pipe(map(({ notification }) => notification.id));
}
