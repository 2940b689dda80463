/*
 * Checks the consent modal against the real store: which of its three toggles are disabled for
 * given settings, and which action each one dispatches when it changes.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { PrivacySettings } from '@app/core/records';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PerformanceAlertPrivacyModalComponent } from './performance-alert-privacy-modal.component';

// The flags stand for tracking, mail and push, in the order of the toggles. The last row has push
// on without tracking: it stays enabled so that it can be switched off, while mail, which is off,
// is disabled.
it.each<[Partial<PrivacySettings>, boolean[]]>([
  [{}, [false, true, true]],
  [{ allowTracking: true }, [false, false, false]],
  [{ marketingMessagesSettingPush: true }, [false, true, false]],
])('lets %o be changed, but no channel be switched on without tracking', async (settings, disabled) => {
  TestBed.configureTestingModule({
    providers: [provideTestApp(), provideIonicAngular()],
  });
  const privacySettings = settings as PrivacySettings;
  TestBed.inject<Store>(Store).dispatch(ProfileActions.fetchPrivacySettingsSuccess({ privacySettings }));
  const actions = recordActions();
  const fixture = TestBed.createComponent(PerformanceAlertPrivacyModalComponent);
  await fixture.whenStable();
  const toggles = [...(fixture.nativeElement as HTMLElement).querySelectorAll('ion-toggle')];
  expect(toggles.map((toggle) => toggle.disabled)).toEqual(disabled);

  // The events are dispatched on the elements directly, so disabled toggles answer as well. That
  // lets every row expect the same three actions, each with the opposite of its current setting.
  toggles.forEach((toggle) => toggle.dispatchEvent(new CustomEvent('ionChange')));
  const { allowTracking, marketingMessagesSettingMail, marketingMessagesSettingPush } = settings;
  expect(actions).toEqual([
    ProfileActions.updateTracking({ allowTracking: !allowTracking }),
    ProfileActions.updateEmailSettings({
      privacySettings: { marketingMessagesSettingMail: !marketingMessagesSettingMail },
    }),
    ProfileActions.updatePushSettings({
      privacySettings: { marketingMessagesSettingPush: !marketingMessagesSettingPush },
    }),
  ]);
});
