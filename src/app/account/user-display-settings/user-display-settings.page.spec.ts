/*
 * Runs the page against a map in place of the device's storage, once with nothing stored and once
 * with both choices stored. Each case first checks what is shown after loading, then moves both
 * controls and checks what is shown and written.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { StorageService } from '@app/core/storage/storage.service';
import { provideTestConfig } from '@testing/saleschannel-config';
import { UserDisplaySettingsPage } from './user-display-settings.page';

// The configuration below has no default view, hence `undefined` in the first case, but it does
// show the event info. The stored `false` of the second case has to win over that `true`, so it
// must not be mistaken for a missing value.
it.each([
  { stored: {}, view: undefined, showsEventInfo: true },
  {
    stored: { settingsDisplayCalendarDefaultView: 'week', settingsDisplayCalendarShowEventInfo: false },
    view: 'week',
    showsEventInfo: false,
  },
])('prefers the choice made on this device: $stored', async ({ stored, view, showsEventInfo }) => {
  const values = new Map<string, unknown>(Object.entries(stored));
  const set = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideTranslateService(),
      provideTestConfig({
        APP_CONFIG: {
          pages: { bookingOptions: { showEventPageBeforeBookingFromCalendar: true } },
        },
      }),
      { provide: StorageService, useValue: { get: (key: string) => Promise.resolve(values.get(key)), set } },
    ],
  });
  const fixture = TestBed.createComponent(UserDisplaySettingsPage);
  // The stored values arrive through promises, after the component is created.
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const select = element.querySelector('ion-select')!;
  const toggle = element.querySelector('ion-toggle')!;
  expect(select.value).toBe(view);
  expect(toggle.checked).toBe(showsEventInfo);

  select.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'month' } }));
  toggle.dispatchEvent(new CustomEvent('ionChange'));
  await fixture.whenStable();
  expect(toggle.checked).toBe(!showsEventInfo);
  // Exactly these two writes: loading the choices must not write them back.
  expect(set.mock.calls).toEqual([
    ['settingsDisplayCalendarDefaultView', 'month'],
    ['settingsDisplayCalendarShowEventInfo', !showsEventInfo],
  ]);
});
