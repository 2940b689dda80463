/*
 * Mounts the invitation page against stubs for links, clipboard, share sheet and loading overlay,
 * then drives it by store actions and clicks. A case calls `open` first, since that configures the
 * test bed, creates the page and answers its campaign request. `setTracking` then gives the
 * consent that starts the making of a link, and `enabled` waits until a button can be clicked. The
 * mocks are shared by all cases, so their calls are cleared before each one.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { ClipboardPort } from '@app/core/platform/clipboard.port';
import { SocialSharingPort } from '@app/core/platform/social-sharing.port';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { ReferralPage } from './referral.page';

/**
 * The keys match the numbers that the page appends to `share.referral.message.`. Parts 2 to 4
 * begin with a blank because the page joins them with nothing in between.
 */
const PARTS = { 1: '{{name}}!', 2: ' +{{rewardReceiver}}', 3: ' {{link}}', 4: ' | {{inviteCode}}' };

describe('ReferralPage', () => {
  // The last piece of this path, `aBc1`, is what the page turns into the code `REF-aBc1`.
  const generateShortUrl = vi.fn(() => Promise.resolve({ url: 'https://l.test/aBc1' }));
  const createBranchUniversalObject = vi.fn(() => Promise.resolve({ generateShortUrl }));
  const openShareSheet = vi.fn<(subject: string, message: string) => Promise<void>>();
  const write = vi.fn(() => Promise.resolve());
  const loading = {
    isUp: false,
    present: () => (loading.isUp = true),
    dismiss: () => (loading.isUp = false),
  };
  let element: HTMLElement;

  beforeEach(() => {
    vi.clearAllMocks();
    // Clearing forgets calls but not behaviour, so a rejection set by one case would otherwise
    // last into the next.
    openShareSheet.mockResolvedValue();
  });

  // Leaves the page with a user and a campaign but no consent yet. Availability is read while the
  // page is constructed, so it has to be settled here.
  async function open({ isAvailable = true, rewardReceiver = 10 } = {}) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          lang: 'en',
          config: { websiteUrl: 'www.example.test' },
          state: { auth: { user: { id: 7, authenticated: true, firstname: 'Ada' }, userInitialized: true } },
        }),
        provideIonicAngular(),
        { provide: LoadingProvider, useValue: loading },
        { provide: ClipboardPort, useValue: { write } },
        { provide: SocialSharingPort, useValue: { openShareSheet } },
        {
          provide: AttributionLinksPort,
          useValue: { isAvailable: () => isAvailable, createBranchUniversalObject },
        },
      ],
    });
    // Other keys stay untranslated and come back as themselves, which is why the cases look for
    // keys in the page's text.
    TestBed.inject(TranslateService).setTranslation('en', { share: { referral: { message: PARTS } } });
    const fixture = TestBed.createComponent(ReferralPage);
    element = fixture.nativeElement as HTMLElement;
    TestBed.tick();
    const backend = TestBed.inject(HttpTestingController);
    // Gives undefined until the request has been sent. A match also takes the request off the
    // controller's list, so the result is kept for the answer below.
    const request = await waitUntil(() =>
      backend.match(({ url }) => url.endsWith('/campaign/info/lk')).at(0),
    );
    request.flush({ rewardReceiver, rewardSender: 10, currency: 'EUR' });
    await fixture.whenStable();
  }
  const setTracking = (allowTracking: boolean) =>
    TestBed.inject<Store>(Store).dispatch(
      ProfileActions.fetchPrivacySettingsSuccess({ privacySettings: { allowTracking } }),
    );
  // The comparison with `false` also rejects a missing button and one whose property isn't set
  // yet; null keeps the wait going.
  const enabled = (selector: string) =>
    waitUntil(() => {
      const button = element.querySelector<HTMLIonButtonElement>(selector);
      return button?.disabled === false ? button : null;
    });

  // A reward of 10 uses all four parts. With 0 the page takes parts 1 and 3, so both the amount
  // and the code drop out.
  it.each([
    { rewardReceiver: 10, message: 'Ada! +€10.00 https://l.test/aBc1 | REF-aBc1' },
    { rewardReceiver: 0, message: 'Ada! https://l.test/aBc1' },
  ])('shares a link that is worth $rewardReceiver, once', async ({ rewardReceiver, message }) => {
    await open({ rewardReceiver });
    // User and campaign are there by now, so the missing consent alone holds the link back.
    expect(createBranchUniversalObject).not.toHaveBeenCalled();
    setTracking(true);
    const share = await enabled('qz-footer ion-button');
    expect(createBranchUniversalObject).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({
        canonicalIdentifier: 'lk/referral',
        contentMetadata: expect.objectContaining({
          userId: 7,
          deeplink_url: 'referrallandingpage',
        }) as unknown,
      }),
    );
    expect(generateShortUrl).toHaveBeenCalledExactlyOnceWith(
      { feature: 'referral', channel: 'lk' },
      { $desktop_url: 'https://www.example.test' },
    );

    const actions = recordActions();
    share.click();
    // The second click comes while the first sheet is still pending and has to be dropped, without
    // a second `sendInvite`.
    share.click();
    // Needs no waiting, because the page opens the sheet within the click itself.
    expect(openShareSheet).toHaveBeenCalledExactlyOnceWith('share.referral.subject', message);
    await waitFor(() => expect(loading.isUp).toBe(false));
    expect(actions).toEqual([ReferralActions.sendInvite({ shareChannel: 'sharesheet' })]);

    (await enabled('.code')).click();
    expect(write).toHaveBeenCalledExactlyOnceWith('REF-aBc1');
  });

  // A cancelled sheet counts as a change of mind and stays silent; another reason leads to one
  // alert.
  it.each([
    { reason: 'cancelled', alerts: 0 },
    { reason: 'no share sheet', alerts: 1 },
  ])('shows $alerts errors after "$reason"', async ({ reason, alerts }) => {
    openShareSheet.mockRejectedValue(new Error(reason));
    await open();
    setTracking(true);
    const actions = recordActions();
    (await enabled('qz-footer ion-button')).click();
    expect(loading.isUp).toBe(true);
    await waitFor(() => expect(loading.isUp).toBe(false));
    // The alert is dispatched after the loading overlay has gone, so it gets a wait of its own.
    await waitFor(() =>
      expect(actions.filter(({ type }) => type === AlertActions.create.type)).toHaveLength(alerts),
    );
  });

  it('keeps its code when the settings come again, also where another link fails', async () => {
    await open();
    setTracking(true);
    const code = await enabled('.code');
    // Forgets the call that made the first link, but keeps the mock's implementation.
    createBranchUniversalObject.mockClear();
    setTracking(true);
    expect(createBranchUniversalObject).not.toHaveBeenCalled();

    createBranchUniversalObject.mockRejectedValueOnce(new Error('offline'));
    // Consent must be withdrawn in between: with a link at hand, a repeated `true` is no change
    // and would start nothing. The failed attempt yields an empty address, which the page filters
    // out, so the first code stays.
    setTracking(false);
    setTracking(true);
    await waitFor(() => expect(createBranchUniversalObject).toHaveBeenCalledOnce());
    expect(code.textContent).toContain('REF-aBc1');
  });

  it('makes no link in a browser, but says where it can be made instead of asking for consent', async () => {
    await open({ isAvailable: false });
    expect(element.textContent).toContain('referral.invite.onlyinapp');
    expect(element.textContent).not.toContain('referral.invite.trackingdisabled');
    setTracking(true);
    await waitFor(() => expect(element.textContent).toContain('referral.invite.onlyinapp'));
    // Consent is given, but without a link sharing stays disabled.
    expect(element.querySelector<HTMLIonButtonElement>('qz-footer ion-button')?.disabled).toBe(true);
    expect(createBranchUniversalObject).not.toHaveBeenCalled();
  });
});
