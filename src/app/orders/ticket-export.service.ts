import { inject, Injectable } from '@angular/core';
import type { LoadingOptions } from '@ionic/angular';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { firstValueFrom } from 'rxjs';
import { BranchProvider } from '@app/community/branch.provider';
import { findSharedSiteUrl } from '@app/community/desktop-url';
import { routeFields } from '@app/community/link-fields';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { Api } from '@app/core/http/api';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { injectTellOnlyInApp } from '@app/core/overlays/only-in-app';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import type { CalendarEntry } from '@app/core/platform/calendar.port';
import { CalendarPort } from '@app/core/platform/calendar.port';
import { NativeSettingsPort } from '@app/core/platform/native-settings.port';
import { inTime, untilBack } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import { isChangeOfMind, SocialSharingPort } from '@app/core/platform/social-sharing.port';
import { WalletPassPort } from '@app/core/platform/wallet-pass.port';
import type { EventItem, OrderItem, Performance, Ticket, TicketShareables } from '@app/core/records';
import { displayDateInZone, parseInZone, toPlainText } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { durationOf } from '@app/store/orders/order-times';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PassbookTrackingActions } from '@app/store/tracking/passbook-tracking.actions';
import { bookedDate } from './booked-date';
import { FileProvider } from './file.provider';

type TicketId = Ticket['ticketId'];

type Overlay = Pick<LoadingOptions, 'backdropDismiss'>;

/** After this time a calendar entry does without its link. */
const LINK_PATIENCE_MS = 5000;

/** The file opener's reason when no app on the phone can show the file. */
const NO_VIEWER = 8;

/** Hands tickets over to the phone: to its calendar, its wallet and its other apps. */
@Injectable({ providedIn: 'root' })
export class TicketExportService {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly runtime = inject(RUNTIME);
  private readonly rollbar = inject(rollbar);
  private readonly text = injectText();
  private readonly tellOnlyInApp = injectTellOnlyInApp();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly alerts = inject(AlertService);
  private readonly branchProvider = inject(BranchProvider);
  private readonly fileProvider = inject(FileProvider);
  private readonly calendar = inject(CalendarPort);
  private readonly walletPass = inject(WalletPassPort);
  private readonly socialSharing = inject(SocialSharingPort);
  private readonly nativeSettings = inject(NativeSettingsPort);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  private readonly runAlone = createRunAlone();
  /** The overlay over work under way, which goes on when the user closes the overlay with a tap beside it. */
  private overlay?: Overlay;
  /** The address of the latest pass that was asked for. */
  private wantedPass?: string;

  /** Offers a calendar entry for the booked performance. */
  async openICal(orderItem: OrderItem): Promise<void> {
    if (!this.runtime.isNative) return this.tellOnlyInApp();
    const { eventItem } = orderItem;
    const performance = eventItem?.selectedPerformance;
    if (!performance) {
      this.rollbar.error('Exporting to Calendar failed: Event or Performance is undefined.');
      return;
    }
    await this.runOnce(async () => {
      const link = inTime(this.createCalendarLink(orderItem), LINK_PATIENCE_MS).catch(() => undefined);
      const url = await this.showLoadingWhile(link, { backdropDismiss: true });
      await untilBack(this.openCalendar({ ...toCalendarEntry(eventItem, performance), url }));
    });
  }

  /** Leads to the system's settings, the only place where a denied permission can still be granted. */
  async showPermissionDeniedAlert(): Promise<void> {
    const texts = 'permissions.alert.denied.';
    const goToSettings = await this.alerts.confirm({
      header: `${texts}header`,
      message: this.text(`${texts}message`, { permissions: this.text('permissions.calendar') }),
      no: `${texts}cancel`,
      yes: `${texts}settings`,
    });
    if (goToSettings) await this.nativeSettings.openAppSettings();
  }

  /** Puts a ticket into the phone's wallet. */
  async openPassbook(ticketId: TicketId, orderItem: OrderItem): Promise<void> {
    if (!this.runtime.isNative) return this.tellOnlyInApp();
    this.wantedPass = `${this.saleschannelConfig().BASE_API_URL}${toPath(ticketId, orderItem)}/wallet`;
    await this.runOnce(async () => {
      this.store.dispatch(PassbookTrackingActions.sendToPassbook({ orderItem }));
      const failure = await this.showLoadingWhile(this.handOverPass(), { backdropDismiss: true });
      if (failure) this.showFailure(`passbook.${failure}`);
    });
  }

  getTicketShareables$(ticketId: TicketId, orderItem: OrderItem): Observable<Partial<TicketShareables>> {
    return this.api.get(`${toPath(ticketId, orderItem)}/shareables`, { withChannel: true });
  }

  /** Sends a ticket's files to somebody else, with a link that is made from the given object. */
  async share(
    ticketId: TicketId,
    orderItem: OrderItem,
    branchUniversalObject?: BranchUniversalObject,
  ): Promise<void> {
    if (!this.runtime.isNative) return this.tellOnlyInApp();
    await this.runOnce(async () => {
      const hasWorked = await this.showLoadingWhile(
        this.shareFiles(ticketId, orderItem, branchUniversalObject).then(() => true, isChangeOfMind),
      );
      if (!hasWorked) this.presentShareErrorAlert();
    });
  }

  presentShareErrorAlert(): void {
    this.showFailure('share.ticket.error');
  }

  /** One thing at a time: until it is done, another tap only brings back an overlay that was closed. */
  private async runOnce(work: () => Promise<void>): Promise<void> {
    if (this.overlay) void this.loadingProvider.present(this.overlay, this);
    await this.runAlone(work);
  }

  private async showLoadingWhile<T>(work: Promise<T>, overlay: Overlay = {}): Promise<T> {
    this.overlay = overlay;
    void this.loadingProvider.present(overlay, this);
    try {
      return await work;
    } finally {
      this.overlay = undefined;
      await this.loadingProvider.dismiss(this);
    }
  }

  /** The entry leads back to its tickets. */
  private async createCalendarLink({ id, eventItem }: OrderItem): Promise<string> {
    const { SALESCHANNEL } = this.saleschannelConfig();
    const object = await this.branchProvider.createBranchUniversalObject({
      canonicalIdentifier: `${SALESCHANNEL}/calendar`,
      contentMetadata: routeFields(`myticket/${id}`),
    });
    const desktopUrl = await this.branchProvider.createDesktopUrl(eventItem, SALESCHANNEL);
    return (await this.branchProvider.generateShortUrl(object, 'calendar', desktopUrl)).url;
  }

  private async openCalendar(entry: CalendarEntry): Promise<void> {
    if (await this.mayWriteCalendar().catch(() => false)) {
      // Without an entry the user is where they were before.
      await this.calendar.openEditor(entry).catch(() => undefined);
    } else {
      await this.showPermissionDeniedAlert();
    }
  }

  /** Android's editor belongs to the calendar itself, and needs no permission. */
  private async mayWriteCalendar(): Promise<boolean> {
    return (
      this.runtime.platform !== 'ios' ||
      (await this.calendar.checkPermissions()) === 'granted' ||
      (await this.calendar.requestPermissions()) === 'granted'
    );
  }

  /** Answers with the name of what went wrong, if the user has to know. */
  private async handOverPass(): Promise<'errorDownload' | 'errorOpen' | 'noViewer' | undefined> {
    const address = this.wantedPass ?? '';
    const pass = await this.fileProvider.download(address, 'ticket.pkpass').catch(() => undefined);
    // The overlay may have been closed, and another ticket's pass asked for.
    if (address !== this.wantedPass) return this.handOverPass();
    if (!pass) return 'errorDownload';
    if (this.runtime.platform === 'ios') {
      // The wallet has told its user what is wrong with a pass.
      await untilBack(this.walletPass.addPass(pass.nativeURL)).catch(() => undefined);
      return undefined;
    }
    try {
      await untilBack(this.fileProvider.open(pass, 'application/vnd.apple.pkpass'));
      return undefined;
    } catch (error) {
      const { code, message } = error as { code: string | number; message: string };
      if (Number(code) === NO_VIEWER) return 'noViewer';
      this.rollbar.info(`Passbook Android Error: ${code} Message:${message}`);
      return 'errorOpen';
    }
  }

  private async shareFiles(
    ticketId: TicketId,
    orderItem: OrderItem,
    object?: BranchUniversalObject,
  ): Promise<void> {
    const { files } = await firstValueFrom(this.getTicketShareables$(ticketId, orderItem));
    if (!files?.length) throw new Error('The ticket has no files to share');
    const { eventItem } = orderItem;
    const desktopUrl = findSharedSiteUrl(eventItem, this.saleschannelConfig());
    const [entries, { url }] = await Promise.all([
      this.fileProvider.downloadMulti(files),
      inTime(this.branchProvider.generateShortUrl(object, 'share-ticket', desktopUrl)),
    ]);
    const { subject, message } = this.writeLetter(eventItem, url);
    const addresses = entries.map(({ nativeURL }) => nativeURL);
    await untilBack(this.socialSharing.openShareSheet(subject, message, addresses));
  }

  private writeLetter(eventItem: EventItem, link: string) {
    const { AppName: appName = '', websiteUrl = '' } = this.saleschannelConfig();
    const { name, hostName, timeZoneId } = eventItem.basicEventInfo;
    const eventName = toPlainText(name);
    const date = bookedDate(eventItem);
    // Where there is no time to tell, the place keeps the sentence whole.
    const performanceTime = date ? displayDateInZone({ date, timeZoneId, format: 'EEE, ff' }) : hostName;
    const senderName = this.user()?.firstname ?? '';
    const texts = { eventName, performanceTime, link, senderName, appName, websiteUrl };
    return {
      subject: this.text('share.ticket.subject', texts),
      message: this.text('share.ticket.message', texts),
    };
  }

  private showFailure(texts: string): void {
    const options = { header: `${texts}.title`, subHeader: `${texts}.subTitle`, buttons: ['OK'] };
    this.store.dispatch(AlertActions.create({ options }));
  }
}

/** Where the back end keeps what the organiser's own ticketing has issued. */
function toPath(ticketId: TicketId, { eventItem: { basicEventInfo }, partnerOrderId }: OrderItem): string {
  const ids = [basicEventInfo.partnerId, partnerOrderId, ticketId];
  return `/order/external/${ids.map((id) => encodeURIComponent(id ?? '')).join('/')}`;
}

function toCalendarEntry(
  { basicEventInfo: { name, hostName, timeZoneId }, eventDetails }: EventItem,
  performance: Performance,
): CalendarEntry {
  const start = parseInZone(performance.date, timeZoneId).toMillis();
  return {
    title: toPlainText(name),
    location: [hostName, eventDetails?.address].filter(Boolean).join(', '),
    start,
    end: start + durationOf(performance),
    firstReminderMinutes: 120,
    secondReminderMinutes: null,
  };
}
