/*
 * Taps the popup's only button under four behaviours of the phone's tracking question, and checks
 * the one setting that is saved. Whatever goes wrong, the result has to be a stored `false` and
 * not a missing answer.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { rollbar } from '@app/core/errors/rollbar';
import { ModalController } from '@app/core/overlays/modal-controller';
import { TrackingConsentPort } from '@app/core/platform/tracking-consent.port';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { IosCustomAdTrackingPopupComponent } from './ios-custom-ad-tracking-popup.component';

// Of the answers, 3 is the one that counts as consent, and 2 stands for a refusal.
it.each([
  { when: 'allows it', request: () => Promise.resolve(3), allowTracking: true },
  { when: 'denies it', request: () => Promise.resolve(2), allowTracking: false },
  { when: 'gives no answer', request: () => Promise.reject(new Error('broken')), allowTracking: false },
  { when: 'has no such question', isAvailable: false, allowTracking: false },
])(
  'saves whether the phone may track when it $when',
  async ({ request, isAvailable = true, allowTracking }) => {
    // Closing fails in all rows, which shows that the component copes with a modal that has gone
    // already.
    const dismiss = vi.fn(() => Promise.reject(new Error('closed already')));
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        { provide: TrackingConsentPort, useValue: { isAvailable: () => isAvailable, request } },
        { provide: ModalController, useValue: { dismiss } },
        { provide: rollbar, useValue: { error: vi.fn() } },
      ],
    });
    const actions = recordActions();
    const fixture = TestBed.createComponent(IosCustomAdTrackingPopupComponent);
    await fixture.whenStable();

    (fixture.nativeElement as HTMLElement).querySelector('ion-button')!.click();
    // Closing is the last step, so the action must have been dispatched by then.
    await waitUntil(() => dismiss.mock.calls.length);
    expect(actions).toEqual([ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking } })]);
  },
);
