import { Injectable } from '@angular/core';
import type { PermissionState } from '@capacitor/core';
import { registerPlugin } from '@capacitor/core';

export interface CalendarEntry {
  title: string;
  location: string;
  /** In milliseconds since 1970, like the end. */
  start: number;
  end: number;
  /** How long before the start the phone reminds its user; null for not at all. */
  firstReminderMinutes: number | null;
  secondReminderMinutes: number | null;
  url?: string;
}

interface CalendarPlugin {
  checkPermissions(): Promise<{ writeCalendar: PermissionState }>;
  requestPermissions(): Promise<{ writeCalendar: PermissionState }>;
  openEditor(entry: CalendarEntry): Promise<void>;
}

const plugin = registerPlugin<CalendarPlugin>('Calendar');

/** The phone's own calendar. Only in the native shell. */
@Injectable({ providedIn: 'root' })
export class CalendarPort {
  async checkPermissions(): Promise<PermissionState> {
    return (await plugin.checkPermissions()).writeCalendar;
  }

  async requestPermissions(): Promise<PermissionState> {
    return (await plugin.requestPermissions()).writeCalendar;
  }

  /** Lets the user look at an entry, and save it or not. */
  openEditor(entry: CalendarEntry): Promise<void> {
    return plugin.openEditor(entry);
  }
}
