/*
 * Shares an event and makes sure that a tap ends in some visible way. `share` and
 * `shareWithFriend` pass their work to `shareOnce`, which keeps out further taps, shows the
 * loading state and turns a rejection into an alert. Links follow one path: make the message, then
 * open an app, the share sheet or an e-mail. Stories follow another: have pictures drawn, save
 * them as files, then hand over their paths. Saved pictures are remembered by key for as long as
 * the service lives.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { firstValueFrom, from, switchMap, throwError, timeout } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectText } from '@app/core/overlays/inject-text';
import { injectTellOnlyInApp } from '@app/core/overlays/only-in-app';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { FilesystemPort } from '@app/core/platform/filesystem.port';
import { inTime, PATIENCE_MS, untilBack } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import type { SharingApp } from '@app/core/platform/social-sharing.port';
import { isChangeOfMind, SocialSharingPort } from '@app/core/platform/social-sharing.port';
import type { DeepLink, EventItem, Friend } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { BranchProvider } from './branch.provider';
import type { ShareTarget } from './share-target';
import { chooseShareWay } from './share-target';
import type { ShareTemplateType } from './share-template-type';
import type { Shareable, ShareableRequest } from './shareable';
import { sharedPicture } from './shared-event';

interface ShareRequest {
  eventItem?: EventItem;
  target?: ShareTarget;
  templateType?: ShareTemplateType;
  /** The event as Branch knows it. Without it there is no link to share. */
  branchUniversalObject?: BranchUniversalObject;
}

/** Shares events: by a link in another app, in the share sheet or in an e-mail, or as a story with drawn pictures. */
@Injectable({ providedIn: 'root' })
export class SocialSharingService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly runtime = inject(RUNTIME);
  private readonly text = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly tellOnlyInApp = injectTellOnlyInApp();
  private readonly whileLoading = injectWhileLoading();
  private readonly attributionLinks = inject(AttributionLinksPort);
  private readonly branchProvider = inject(BranchProvider);
  private readonly socialSharing = inject(SocialSharingPort);
  private readonly filesystem = inject(FilesystemPort);

  /**
   * Shared by all ways of sharing, so a tap on one is ignored while another is still at work.
   */
  private readonly runAlone = createRunAlone();
  /**
   * Holds promises rather than results, so a second caller joins a request that is still under
   * way. Failed ones are taken out again.
   */
  private readonly shareableCache = new Map<string, Promise<Shareable | undefined>>();

  /**
   * Does nothing without an event. `way` decides what happens, while tracking reports `target` as
   * it was tapped.
   */
  async share({ eventItem, target, templateType, branchUniversalObject }: ShareRequest): Promise<void> {
    if (!eventItem) return;
    const way = chooseShareWay(target, this.saleschannelConfig().META);
    await this.shareOnce(async () => {
      if (way === 'facebook-stories' || way === 'instagram-stories') {
        const story = this.createShareAsset(eventItem, templateType);
        // `finally` tracks a failed story too and passes the rejection on, so `shareOnce` can
        // still show the alert.
        await this.shareWithMetaStories(way, story).finally(() => this.track(eventItem, target, true));
        return;
      }
      // Comes first on purpose: without a link this throws, and nothing is opened or tracked.
      const message = await this.createMessage(eventItem, branchUniversalObject);
      if (way === 'share-sheet') await untilBack(this.shareWithOptions(message));
      else await this.shareWithApp(way, message, sharedPicture(eventItem));
      this.track(eventItem, target, false);
    });
  }

  async shareWithFriend(friend: Friend, eventItem: EventItem, object?: BranchUniversalObject): Promise<void> {
    await this.shareOnce(async () => {
      const message = await this.createMessage(eventItem, object);
      // A check that fails or takes too long counts as no e-mail, and the message goes to the
      // share sheet.
      const hasEmail = await inTime(this.socialSharing.isEmailAvailable()).catch(() => false);
      await untilBack(hasEmail ? this.writeEmail(friend.email, message) : this.shareWithOptions(message));
    });
  }

  /** Opens the share sheet. */
  async shareWithOptions(message: string): Promise<void> {
    try {
      await this.socialSharing.openShareSheet(this.appName, message);
    } catch (reason) {
      // Nothing is thrown on, so this method does not reject. `shareWithApp` relies on that when
      // it drops the promise, and `share` tracks even after a failing sheet.
      if (!isChangeOfMind(reason)) this.presentShareErrorAlert();
    }
  }

  presentShareErrorAlert(): void {
    const options = { header: 'share.error.title', subHeader: 'share.error.subTitle', buttons: ['OK'] };
    this.store.dispatch(AlertActions.create({ options }));
  }

  /** A story's pictures, saved on the device. They are drawn once, however often the event is shared. */
  getShareable$(request: ShareableRequest): Observable<Shareable | undefined> {
    const key = this.getCacheKey(request);
    const cached = this.shareableCache.get(key);
    if (cached) return from(cached);

    // The time limit covers both the drawing and the saving. Any failure becomes `undefined`, so
    // callers have to check for that instead of catching an error.
    const shareable = firstValueFrom(this.fetchShareable$(request).pipe(timeout(PATIENCE_MS))).catch(() => {
      // Lets the next share ask again. The callback runs after the current code has finished, thus
      // after the `set` below, even if the request fails at once.
      this.shareableCache.delete(key);
      return undefined;
    });
    this.shareableCache.set(key, shareable);
    return from(shareable);
  }

  private get channel(): string {
    return this.saleschannelConfig().SALESCHANNEL;
  }

  private get appName(): string {
    return this.saleschannelConfig().AppName ?? '';
  }

  /** One tap shares once, and whatever fails ends with the same alert. */
  private shareOnce(work: () => Promise<void>): Promise<void> {
    // In a browser, only the sandbox makes links.
    if (!this.runtime.isNative && !this.attributionLinks.isAvailable()) return this.tellOnlyInApp();
    // `work` is called inside the callback, so an ignored tap does not even start it. The `catch`
    // belongs to the whole work, and the promise returned here resolves after a failure too.
    return this.runAlone(() => this.whileLoading(work()).catch(() => this.presentShareErrorAlert()));
  }

  private async createMessage(eventItem: EventItem, object?: BranchUniversalObject): Promise<string> {
    // One time limit for both steps of `createLink`, the desktop address and the short link.
    const { url } = await inTime(this.createLink(eventItem, object));
    return this.text('share.performance.message', {
      appName: this.appName,
      hostName: eventItem.basicEventInfo.hostName,
      eventName: toPlainText(eventItem.basicEventInfo.name),
      link: url,
    });
  }

  private async createLink(eventItem: EventItem, object?: BranchUniversalObject): Promise<DeepLink> {
    // Has to be ready first, because the short link is made from it.
    const desktopUrl = await this.branchProvider.createDesktopUrl(eventItem, this.channel);
    return this.branchProvider.generateShortUrl(object, 'share-performance', desktopUrl);
  }

  /** Opens the share sheet if the phone lacks the app. Ends without waiting until the user comes back. */
  private async shareWithApp(app: SharingApp, message: string, picture?: string): Promise<void> {
    // Only Instagram is given the picture. The same post serves the check and the opening, so the
    // check is made for what will really be sent.
    const post = { message, image: app === 'instagram' ? picture : undefined };
    const isAvailable = await inTime(this.socialSharing.isAppAvailable(app, post)).catch(() => false);
    if (!isAvailable) {
      void this.shareWithOptions(message);
      return;
    }
    // Nobody awaits this promise, so the `catch` in `shareOnce` would not see a rejection. It has
    // to be handled here.
    this.socialSharing.openApp(app, post).catch((reason: unknown) => {
      if (!isChangeOfMind(reason)) this.presentShareErrorAlert();
    });
  }

  private async writeEmail(recipient: string, body: string): Promise<void> {
    try {
      await this.socialSharing.composeEmail({ recipients: [recipient], subject: this.appName, body });
    } catch (reason) {
      // Unlike `shareWithOptions`, this throws real failures on, and the alert comes from
      // `shareOnce`.
      if (!isChangeOfMind(reason)) throw reason;
    }
  }

  private createShareAsset(eventItem: EventItem, templateType?: ShareTemplateType): ShareableRequest {
    const { name, subtitle } = eventItem.basicEventInfo;
    return {
      eventId: eventItem.id,
      saleschannel: this.channel,
      templateType,
      templateData: {
        externalId: eventItem.externalId,
        eventTitle: name,
        eventSubtitle: subtitle,
        image: sharedPicture(eventItem),
      },
    };
  }

  private async shareWithMetaStories(target: string, request: ShareableRequest): Promise<void> {
    const shareable = await firstValueFrom(this.getShareable$(request));
    // `getShareable$` reports a failure as `undefined`. Throwing turns it back into a rejection,
    // which leads to the alert.
    if (!shareable) throw new Error('No pictures for the story');
    const { facebookAppId = '' } = this.saleschannelConfig().META ?? {};
    await untilBack(this.socialSharing.shareStory({ target, facebookAppId, ...shareable }));
  }

  /** The asset server is no part of the back end, so the session's headers are set here. */
  private fetchShareable$(request: ShareableRequest): Observable<Shareable> {
    const { lambdaEndpoint = '' } = this.saleschannelConfig().META ?? {};
    // Checked before the session's headers are read, so they do not go out over plain http. The
    // error takes the same way as a failed request.
    if (!lambdaEndpoint.startsWith('https://')) {
      return throwError(() => new Error('The asset server needs an https address'));
    }
    const headers = this.read(CookiesSelectors.selectAuthenticationHeaders);
    // The answer is typed as unknown, because `saveShareablesToDisk` has yet to check it. The
    // observable emits only after the files are written.
    return this.http
      .post<unknown>(lambdaEndpoint, { body: request }, { headers })
      .pipe(switchMap((answer) => this.saveShareablesToDisk(answer, this.getCacheKey(request))));
  }

  /** The other app reads the pictures from files. */
  private async saveShareablesToDisk(answer: unknown, key: string): Promise<Shareable> {
    if (typeof answer !== 'object' || !answer) throw new Error('No shareable in response');
    // A copy, so the answer itself stays as it came. Fields that are no pictures, such as
    // `linkUrl`, are carried over unchanged.
    const shareable: Shareable = { ...answer };
    // Pairs a field of the answer with the start of its file name: `stickerAsset` of the key
    // `5_EVENT` is saved as `sticker-asset-5_EVENT.jpg`.
    for (const [field, file] of [
      ['stickerAsset', 'sticker-asset'],
      ['backgroundAsset', 'share-image'],
    ]) {
      const picture = shareable[field];
      // A story may lack either picture. One of the wrong type, however, fails the whole story.
      if (picture === undefined) continue;
      if (typeof picture !== 'string') throw new TypeError(`No picture in ${field}`);
      const address = await this.filesystem.writeCacheFile(`${file}-${key}.jpg`, picture);
      // From here on the field holds the path of the file instead of the picture's data.
      shareable[field] = this.transformUri(address);
    }
    return shareable;
  }

  /**
   * Names both the cache entry and the files. Event 5 with the template type EVENT gives
   * `5_EVENT`. Title, picture and channel are not part of it, so changing them does not lead to a
   * new drawing.
   */
  private getCacheKey({ eventId, templateType }: ShareableRequest): string {
    return `${eventId}_${templateType}`;
  }

  /** Android wants a plain path. */
  private transformUri(uri: string): string {
    return this.runtime.platform === 'ios' ? uri : uri.replace('file:///', '');
  }

  private track(eventItem: EventItem, target: ShareTarget | undefined, advancedSocialSharing: boolean): void {
    this.store.dispatch(
      EventTrackingActions.eventSocialSharing({ target, eventItem, advancedSocialSharing }),
    );
  }
}
