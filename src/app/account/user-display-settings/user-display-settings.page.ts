/*
 * Keeps two calendar choices in signals that start with the configured values and are overwritten
 * by what the device has stored. The constructor starts both reads without waiting for them, so
 * the configured values can be seen first. A change goes to the signal and then to the storage,
 * and the page doesn't wait for the write.
 */
import { Component, inject, signal } from '@angular/core';
import type { SelectCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';

type CalendarView = 'week' | 'month';

/** How the calendar looks on this device. Its pages read the choice when they open. */
@Component({
  selector: 'qz-user-display-settings',
  imports: [
    AsyncToggleComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonSelect,
    IonSelectOption,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './user-display-settings.page.html',
})
export class UserDisplaySettingsPage {
  private readonly storage = inject(StorageService);
  /**
   * The configuration is read once, when the page is created; a later change of it doesn't reach
   * the signals below.
   */
  private readonly pages = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages;

  protected readonly views: CalendarView[] = ['week', 'month'];
  /**
   * Undefined if the configuration names no view; nothing is selected then until a stored view
   * arrives or the user picks one.
   */
  protected readonly defaultView = signal(this.pages.calendarPage?.defaultView);
  protected readonly showEventInfo = signal(
    !!this.pages.bookingOptions?.showEventPageBeforeBookingFromCalendar,
  );

  constructor() {
    // The two reads are independent of each other and may finish in either order.
    void this.setDefaultView();
    void this.setShowEventInfo();
  }

  protected changeDefaultView({ detail }: SelectCustomEvent<CalendarView>): void {
    this.defaultView.set(detail.value);
    void this.storage.set(StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_DEFAULT_VIEW, detail.value);
  }

  protected toggleShowEventInfo(): void {
    // The signal has to flip first, because the next line stores what it then holds: from `true`,
    // both the page and the storage get `false`.
    this.showEventInfo.update((isShown) => !isShown);
    void this.storage.set(StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_SHOW_EVENT_INFO, this.showEventInfo());
  }

  private async setDefaultView(): Promise<void> {
    const stored = await this.storage.get<CalendarView>(
      StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_DEFAULT_VIEW,
    );
    // A plain truth test will do, as both views are non-empty strings. With nothing stored, the
    // configured view stays.
    if (stored) this.defaultView.set(stored);
  }

  private async setShowEventInfo(): Promise<void> {
    const stored = await this.storage.get<boolean>(StorageKey.KEY_SETTINGS_DISPLAY_CALENDAR_SHOW_EVENT_INFO);
    // Compared with `undefined`, since a stored `false` is a choice too and has to replace a
    // configured `true`.
    if (stored !== undefined) this.showEventInfo.set(stored);
  }
}
