/*
 * Runs the export service against stubbed ports, overlays and alerts, with requests answered by
 * hand through HttpTestingController. The stubs and a listener on the store's actions append short
 * words to one shared list, `seen`, so a test can check what happened and in which order. The
 * setup empties that list and puts the default stubs back before each test; a test then changes a
 * stub or the platform, calls a public method, answers its requests and compares the list. Tests
 * about time limits switch to fake timers before they call the service, since a timer that is
 * already running would not follow the fake clock.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { BranchProvider } from '@app/community/branch.provider';
import { rollbar } from '@app/core/errors/rollbar';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import { CalendarPort } from '@app/core/platform/calendar.port';
import { FileOpenerPort } from '@app/core/platform/file-opener.port';
import { FilesystemPort } from '@app/core/platform/filesystem.port';
import { NativeSettingsPort } from '@app/core/platform/native-settings.port';
import { PATIENCE_MS } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import { SocialSharingPort } from '@app/core/platform/social-sharing.port';
import { WalletPassPort } from '@app/core/platform/wallet-pass.port';
import type { EventItem, OrderItem, User } from '@app/core/records';
import { PerformanceComponents } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PassbookTrackingActions } from '@app/store/tracking/passbook-tracking.actions';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { TicketExportService } from './ticket-export.service';

/**
 * The name carries markup and an entity, so the tests can tell that it reaches calendar and
 * message as plain text, `Tosca & Co`. The date has no offset and is therefore read in the event's
 * zone. The duration is 90 minutes.
 */
const eventItem = {
  id: 5,
  basicEventInfo: {
    name: '<i>Tosca</i> &amp; Co',
    hostName: 'Great Hall',
    partnerId: 3,
    timeZoneId: 'Asia/Tokyo',
  },
  eventDetails: { address: 'Main Street 1' },
  selectedPerformance: { date: '2026-03-14T19:30:00', durationInMs: 5_400_000 },
} as EventItem;
/**
 * The slash in the order id shows that ids are encoded before they become part of a path: `A/7`
 * has to arrive as `A%2F7`, or it would count as two segments.
 */
const orderItem = { id: 9, partnerOrderId: 'A/7', eventItem } as OrderItem;
/**
 * 19:30 in Tokyo, nine hours ahead of UTC, is 10:30 UTC.
 */
const START = Date.parse('2026-03-14T10:30:00Z');
/**
 * The path joins the partner id, the encoded partner order id and the ticket id. The tests append
 * `/wallet` or `/shareables` to it.
 */
const TICKET = 'https://api.example.test/rest/order/external/3/A%2F7/T1';
/**
 * The service only hands this on to the link provider, so it needs no content.
 */
const link = {} as BranchUniversalObject;

/**
 * Stays pending, so that nothing but a time limit in the service can end the wait.
 */
const never = () => new Promise<never>(() => undefined);
/** As Capacitor reports a plugin's rejection. */
const failed =
  (message = 'failed', code = '9') =>
  () =>
    Promise.reject(Object.assign(new Error(message), { code }));

describe('TicketExportService', () => {
  /** What the user sees, one after the other. */
  let seen: string[];
  // Returns a function, so the word is recorded when the stub is called and not when it is set up.
  // `void` drops the number that `push` returns; the stub resolves to undefined, which
  // `showPermissionDeniedAlert` takes for a no when the question is left unanswered.
  const see = (what: string) => () => Promise.resolve(void seen.push(what));

  // The tests change this one object after the service has received it. That works because the
  // service reads platform and `isNative` anew on each call.
  const runtime = { isNative: true, platform: 'android', isTablet: false };
  const loading = { present: vi.fn(), dismiss: vi.fn() };
  const alerts = { confirm: vi.fn(), ask: vi.fn() };
  const branch = {
    createBranchUniversalObject: vi.fn(),
    createDesktopUrl: vi.fn(),
    generateShortUrl: vi.fn(),
  };
  const calendar = { checkPermissions: vi.fn(), requestPermissions: vi.fn(), openEditor: vi.fn() };
  const fileOpener = { open: vi.fn() };
  const walletPass = { addPass: vi.fn() };
  const sharing = { openShareSheet: vi.fn() };
  const settings = { openAppSettings: vi.fn() };
  const reports = { error: vi.fn(), info: vi.fn() };
  const filesystem = { writeSharedFile: (name: string) => Promise.resolve(`file:///${name}`) };

  let service: TicketExportService;
  let http: HttpTestingController;

  beforeEach(() => {
    // Drops recorded calls together with implementations, so it has to come before the defaults
    // below are set.
    vi.resetAllMocks();
    seen = [];
    // Undoes what an earlier test may have set on the shared object.
    Object.assign(runtime, { isNative: true, platform: 'android' });
    loading.present.mockImplementation(see('overlay'));
    // Records one microtask late. A step that did not wait for the overlay to close would get into
    // the list before `overlay closed` and break the expected order.
    loading.dismiss.mockImplementation(() => Promise.resolve().then(see('overlay closed')));
    alerts.confirm.mockImplementation(see('question'));
    // Records the message itself instead of a fixed word, so a test sees which text was shown.
    alerts.ask.mockImplementation(({ message }: { message: string }) => see(message)());
    branch.createBranchUniversalObject.mockResolvedValue(link);
    branch.createDesktopUrl.mockResolvedValue('https://web.test/tosca');
    branch.generateShortUrl.mockResolvedValue({ url: 'https://l.test/1' });
    calendar.openEditor.mockImplementation(see('editor'));
    fileOpener.open.mockImplementation(see('viewer'));
    walletPass.addPass.mockImplementation(see('wallet'));
    sharing.openShareSheet.mockImplementation(see('share sheet'));

    // The base of the address that a shared ticket's link falls back to on a desktop, as the
    // sharing test expects it.
    const services = { sharedEventSiteUrl: 'https://all.test' };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ lang: 'en', config: { AppName: 'Ours', websiteUrl: 'ours.test', services } }),
        { provide: RUNTIME, useValue: runtime },
        { provide: rollbar, useValue: reports },
        { provide: LoadingProvider, useValue: loading },
        { provide: AlertService, useValue: alerts },
        { provide: BranchProvider, useValue: branch },
        { provide: CalendarPort, useValue: calendar },
        { provide: FileOpenerPort, useValue: fileOpener },
        { provide: FilesystemPort, useValue: filesystem },
        { provide: NativeSettingsPort, useValue: settings },
        { provide: SocialSharingPort, useValue: sharing },
        { provide: WalletPassPort, useValue: walletPass },
      ],
    });
    service = TestBed.inject(TicketExportService);
    http = TestBed.inject(HttpTestingController);
    // Failure alerts reach the user as store actions and not through the alert service, so they
    // are picked up here, along with the tracking action.
    TestBed.inject(ScannedActionsSubject).subscribe((action) => {
      if (action.type === PassbookTrackingActions.sendToPassbook.type) seen.push('tracked');
      if (action.type !== AlertActions.create.type) return;
      const { header, subHeader, buttons } = (action as ReturnType<typeof AlertActions.create>).options;
      // Checked for each alert in passing: header and subheader share one prefix, as in
      // `passbook.noViewer.title` and `passbook.noViewer.subTitle`. The list therefore needs to
      // hold only the header.
      expect([subHeader, buttons]).toEqual([header?.replace('title', 'subTitle'), ['OK']]);
      seen.push(header!);
    });
  });

  it('says in a browser that it takes the app on a phone', async () => {
    runtime.isNative = false;
    await service.openICal(orderItem);
    await service.openPassbook('T1', orderItem);
    await service.share('T1', orderItem, link);
    // The check for the native app comes before any work, so no request may be open.
    http.verify();
    expect(seen).toEqual(Array(3).fill('generic.only-in-app'));
  });

  describe('offers a calendar entry', () => {
    // What `orderItem` turns into when nothing goes wrong. The other calendar tests spread it and
    // replace just the fields they are about.
    const entry = {
      title: 'Tosca & Co',
      location: 'Great Hall, Main Street 1',
      start: START,
      end: START + 5_400_000,
      firstReminderMinutes: 120,
      secondReminderMinutes: null,
      url: 'https://l.test/1',
    };
    // Replaces the whole performance, so an omitted duration really is undefined and does not fall
    // back to the 90 minutes above.
    const withDate = (date: string, durationInMs?: number) =>
      ({
        ...orderItem,
        eventItem: { ...eventItem, selectedPerformance: { date, durationInMs } },
      }) as OrderItem;

    it("with the event's own time and a link to the tickets", async () => {
      await service.openICal(orderItem);
      expect(calendar.openEditor).toHaveBeenCalledExactlyOnceWith(entry);
      // The overlay covers only the making of the link. It is gone before the editor opens, unlike
      // with passes and shared files, where it stays until the other app is done.
      expect(seen).toEqual(['overlay', 'overlay closed', 'editor']);

      // Built from the order's id, 9, and repeated in the four route fields of the link.
      const route = 'myticket/9';
      expect(branch.createBranchUniversalObject).toHaveBeenCalledWith({
        canonicalIdentifier: 'lk/calendar',
        contentMetadata: {
          deeplink_url: route,
          $deeplink_path: route,
          $android_deeplink_path: route,
          $ios_deeplink_path: route,
        },
      });
      expect(branch.generateShortUrl).toHaveBeenCalledWith(link, 'calendar', 'https://web.test/tosca');
    });

    // A duration of zero counts as unknown, just like a missing one, and both give 7,200,000 ms.
    // The date here brings its own offset, which wins over the event's zone: 19:30+01:00 is 18:30
    // UTC, whereas Tokyo time would give 10:30 UTC.
    it.each([undefined, 0])('of two hours for a duration of %s', async (duration) => {
      await service.openICal(withDate('2026-03-14T19:30:00+01:00', duration));
      const start = Date.parse('2026-03-14T18:30:00Z');
      expect(calendar.openEditor).toHaveBeenCalledWith({ ...entry, start, end: start + 7_200_000 });
    });

    it.each([
      ['fails', failed()],
      ['takes too long', never],
    ])('without a link when that %s', async (_, fault) => {
      vi.useFakeTimers();
      branch.generateShortUrl.mockImplementation(fault);
      const opened = service.openICal(orderItem);
      // As long as the service waits for the link. The rejected link needs no such wait, but goes
      // through the same steps to the same result.
      await vi.advanceTimersByTimeAsync(5000);
      await opened;
      // The entry matters more than its link, so it is still offered, only without an address.
      expect(calendar.openEditor).toHaveBeenCalledExactlyOnceWith({ ...entry, url: undefined });
      expect(seen).toEqual(['overlay', 'overlay closed', 'editor']);
    });

    // `asked` counts the requests for permission: none when it is already granted, otherwise one,
    // even after an earlier denial. A row without an answer makes the request itself reject, which
    // the service treats like a refusal.
    it.each([
      { check: 'granted', asked: 0, then: 'editor' },
      { check: 'prompt', answer: 'granted', asked: 1, then: 'editor' },
      { check: 'prompt', answer: 'denied', asked: 1, then: 'question' },
      { check: 'denied', answer: undefined, asked: 1, then: 'question' },
    ])('on an iPhone with its permission: %j', async ({ check, answer, asked, then }) => {
      runtime.platform = 'ios';
      calendar.checkPermissions.mockResolvedValue(check);
      calendar.requestPermissions.mockImplementation(answer ? () => Promise.resolve(answer) : failed());
      await service.openICal(orderItem);
      expect(calendar.requestPermissions).toHaveBeenCalledTimes(asked);
      expect(seen).toEqual(['overlay', 'overlay closed', then]);
    });

    it('once the user has thought about the permission, however long that takes', async () => {
      vi.useFakeTimers();
      runtime.platform = 'ios';
      calendar.checkPermissions.mockResolvedValue('prompt');
      calendar.requestPermissions.mockImplementation(
        () => new Promise((resolve) => setTimeout(() => resolve('granted'), 60_000)),
      );
      // Not awaited, because the promise can settle only after the fake clock has moved on below.
      void service.openICal(orderItem);
      await vi.advanceTimersByTimeAsync(60_000);
      expect(seen.at(-1)).toBe('editor');
    });

    it('but not without a date, and reports that', async () => {
      await service.openICal({ ...orderItem, eventItem: { ...eventItem, selectedPerformance: undefined } });
      expect(reports.error).toHaveBeenCalledExactlyOnceWith(
        'Exporting to Calendar failed: Event or Performance is undefined.',
      );
      // The missing performance is noticed before an overlay is shown, so the user sees nothing at
      // all.
      expect(seen).toEqual([]);
    });

    it('and gets over an editor that fails', async () => {
      // The editor's rejection must end inside the service, as callers get no word of it.
      calendar.openEditor.mockImplementation(failed());
      await expect(service.openICal(orderItem)).resolves.toBeUndefined();
    });
  });

  it.each([true, false])('leads from a denied permission to the settings: %s', async (goes) => {
    alerts.confirm.mockResolvedValue(goes);
    await service.showPermissionDeniedAlert();
    expect(settings.openAppSettings).toHaveBeenCalledTimes(goes ? 1 : 0);
  });

  describe('hands a pass over', () => {
    // `expectOne` runs in the same turn as the call, so the service has to send the request before
    // it first waits for something. The result is awaited only after the answer, since it depends
    // on it.
    const handOver = async (status = 200) => {
      const done = service.openPassbook('T1', orderItem);
      http.expectOne(`${TICKET}/wallet`).flush(new Blob(['pass']), { status, statusText: '' });
      await done;
    };

    it.each([
      ["an iPhone's wallet", 'ios', 'wallet'],
      ['the app for passes on Android', 'android', 'viewer'],
    ])('to %s', async (_, platform, target) => {
      runtime.platform = platform;
      await handOver();
      // The pass is handed over while the overlay is still up; it closes once the wallet or viewer
      // has answered.
      expect(seen).toEqual(['tracked', 'overlay', target, 'overlay closed']);
      const file = 'file:///ticket.pkpass';
      if (platform === 'ios') expect(walletPass.addPass).toHaveBeenCalledWith(file);
      else expect(fileOpener.open).toHaveBeenCalledWith(file, 'application/vnd.apple.pkpass');
    });

    // The codes are strings here, while the service compares numbers, so `8` has to be converted
    // to be recognised. With status 500 the download fails first and the viewer is never reached.
    it.each([
      { status: 500, alert: 'errorDownload' },
      { code: '8', alert: 'noViewer' },
      { code: '9', alert: 'errorOpen', report: 'Passbook Android Error: 9 Message:no access' },
    ])('or says why not: $alert', async ({ status, code, alert, report }) => {
      fileOpener.open.mockImplementation(failed('no access', code));
      await handOver(status);
      expect(seen).toEqual(['tracked', 'overlay', 'overlay closed', `passbook.${alert}.title`]);
      // Only the failure that has no explanation of its own is reported. A failed download and a
      // missing viewer leave the list of reports empty.
      expect(reports.info.mock.calls).toEqual(report ? [[report]] : []);
    });

    // On iOS the rejection is swallowed, so neither an alert nor a report follows.
    it('and says nothing when the wallet refuses it', async () => {
      runtime.platform = 'ios';
      walletPass.addPass.mockImplementation(failed());
      await handOver();
      expect(seen).toEqual(['tracked', 'overlay', 'overlay closed']);
    });
  });

  describe('shares a ticket', () => {
    // Deliberately not in alphabetical order, so that sorting would show in the result.
    const FILES = ['b', 'a'].map((name) => ({ url: `https://files.test/${name}`, name: `${name}.pdf` }));
    const ERROR = 'share.ticket.error.title';

    const answerList = (answer: object) =>
      http.expectOne(`${TICKET}/shareables?salesChannelKey=lk`).flush(answer);

    const share = async (status = 200) => {
      const shared = service.share('T1', orderItem, link);
      answerList({ files: FILES });
      // The downloads start only after the list of files has been processed, which takes a few
      // turns, so they have to be waited for.
      const downloads = await waitFor(() => {
        const found = http.match(({ url }) => url.startsWith('https://files.test'));
        expect(found).toHaveLength(2);
        return found;
      });
      // Answers the last request first. The addresses must still come in the order of the list,
      // `b` before `a`, and not in the order of arrival.
      for (const download of downloads.reverse()) download.flush(new Blob(), { status, statusText: '' });
      await shared;
    };

    it('with its files, a message and a link', async () => {
      // Names each value that the service passes to the text, so a missing one would show up as an
      // unfilled placeholder.
      const message =
        '{{eventName}} | {{performanceTime}} | {{link}} | {{senderName}} | {{appName}} | {{websiteUrl}}';
      const ticket = { subject: 'For {{eventName}}', message };
      TestBed.inject(TranslateService).setTranslation('en', { share: { ticket } });
      const user = { id: 7, firstname: 'Mika' } as User;
      TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user }));
      // Language and zone are set apart from the event's: the weekday and month follow the German
      // default, but the time stays 19:30 GMT+9 and does not move to UTC.
      Object.assign(Settings, { defaultLocale: 'de', defaultZone: 'utc' });

      await share();
      expect(sharing.openShareSheet).toHaveBeenCalledExactlyOnceWith(
        'For Tosca & Co',
        'Tosca & Co | Sa., 14. März 2026, 19:30 GMT+9 | https://l.test/1 | Mika | Ours | ours.test',
        ['file:///b.pdf', 'file:///a.pdf'],
      );
      // Made of the shared site's base, the host's name and the event's plain name with its id, 5,
      // at the end.
      const address = 'https://all.test/events/great-hall/tosca-&-co-5/';
      expect(branch.generateShortUrl).toHaveBeenCalledWith(link, 'share-ticket', address);
      expect(seen).toEqual(['overlay', 'share sheet', 'overlay closed']);
    });

    it('without a date that the event hides', async () => {
      const ticket = { subject: '', message: '{{eventName}} | {{performanceTime}}' };
      TestBed.inject(TranslateService).setTranslation('en', { share: { ticket } });
      // With its dates hidden the event yields no time to tell, so the host's name takes that
      // place in the message.
      const hiddenComponents = [PerformanceComponents.DATES_CONTAINER];
      const basicEventInfo = { ...eventItem.basicEventInfo, hiddenComponents };
      const shared = service.share('T1', { ...orderItem, eventItem: { ...eventItem, basicEventInfo } }, link);
      answerList({ files: FILES });
      for (const { url } of FILES) (await waitFor(() => http.expectOne(url))).flush(new Blob());
      await shared;
      // `lastCall` is the list of arguments, so one of them has to equal this whole text.
      expect(sharing.openShareSheet.mock.lastCall).toContain('Tosca & Co | Great Hall');
    });

    // A missing list and an empty one end the same way, before a link is made or a file requested.
    it.each([{}, { files: [] }])('or says that it has no files: %j', async (answer) => {
      const shared = service.share('T1', orderItem, link);
      answerList(answer);
      await shared;
      expect(seen).toEqual(['overlay', 'overlay closed', ERROR]);
    });

    it.each([
      { what: 'a file', status: 404, fault: () => undefined },
      { what: 'the link', fault: () => branch.generateShortUrl.mockImplementation(failed()) },
      { what: 'the share sheet', fault: () => sharing.openShareSheet.mockImplementation(failed()) },
    ])('or says that it failed at $what', async ({ status, fault }) => {
      // Runs after the common setup, so it overrides the default stub. For a failing file it does
      // nothing, as the status passed to `share` is enough.
      fault();
      await share(status);
      expect(seen).toEqual(['overlay', 'overlay closed', ERROR]);
    });

    it('and accepts a change of mind', async () => {
      // Differs from the failing share sheet above only in its message, and that alone keeps the
      // error alert away.
      sharing.openShareSheet.mockImplementation(failed('cancelled'));
      await share();
      expect(seen).toEqual(['overlay', 'overlay closed']);
    });
  });

  it('does one thing at a time, and brings back an overlay that was closed meanwhile', async () => {
    const tap = () => service.openPassbook('T1', orderItem);
    const first = tap();
    // These two calls must resolve while the first is still at work. If they queued behind it, the
    // test would hang, since the first gets its answer only afterwards.
    await Promise.all([tap(), service.share('T1', orderItem, link)]);
    http.expectOne(`${TICKET}/wallet`).flush(new Blob());
    await first;
    http.verify();
    // The second and third `overlay` come from the refused calls. Their work never ran: the pass
    // was tracked once, and no request for shareable files is open.
    expect(seen).toEqual(['tracked', 'overlay', 'overlay', 'overlay', 'viewer', 'overlay closed']);

    // Shows that the service takes new work again once the first has finished.
    await service.openICal(orderItem);
    expect(seen.at(-1)).toBe('editor');
  });

  // The second call starts no download of its own but changes the address that is wanted. When the
  // first pass arrives, `handOverPass` finds that address changed, drops the pass and starts over
  // with the second.
  it('hands over the pass that was asked for last', async () => {
    const first = service.openPassbook('T1', orderItem);
    await service.openPassbook('T2', orderItem);
    http.expectOne(`${TICKET}/wallet`).flush(new Blob());
    const second = await waitFor(() => http.expectOne(`${TICKET.replace('T1', 'T2')}/wallet`));
    expect(seen).not.toContain('viewer');
    second.flush(new Blob());
    await first;
    expect(seen).toContain('viewer');
  });

  // Three partners never answer: the viewer, the back end and the calendar editor. That each later
  // call gets its overlay shows that the one before it has released the service.
  it('does not wait for ever', async () => {
    vi.useFakeTimers();
    fileOpener.open.mockImplementation(never);
    calendar.openEditor.mockImplementation(never);

    const handedOver = service.openPassbook('T1', orderItem);
    http.expectOne(`${TICKET}/wallet`).flush(new Blob());
    await vi.advanceTimersByTimeAsync(PATIENCE_MS);
    await handedOver;

    const shared = service.share('T1', orderItem, link);
    await vi.advanceTimersByTimeAsync(ANSWER_TIMEOUT_MS);
    await shared;

    const opened = service.openICal(orderItem);
    await vi.advanceTimersByTimeAsync(PATIENCE_MS);
    await opened;
    const waits = ['overlay', 'overlay closed'];
    // The stuck viewer and editor end silently, because the user may simply have stayed in the
    // other app; only the unanswered request for files leads to an alert.
    expect(seen).toEqual(['tracked', ...waits, ...waits, 'share.ticket.error.title', ...waits]);
  });
});
