/*
 * Builds links in two steps: content is first turned into a Branch object, and that object then
 * yields a short URL. An event is translated into such content once a user id is known. Failures
 * are treated differently along the way: a missing object is passed on as `undefined` and rejected
 * when a URL is asked of it, while registering, listing and reporting a link may fail unnoticed.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { BranchUniversalObject, LinkedContent } from '@app/core/platform/attribution-links.port';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { RUNTIME } from '@app/core/platform/runtime';
import type { DeepLink, EventItem } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { DeepLinkProvider } from './deep-link.provider';
import { findDesktopUrl } from './desktop-url';
import { routeFields } from './link-fields';
import { sharedPicture } from './shared-event';

/** Makes links into the app. `BranchProvider` hands over to it. */
@Injectable({ providedIn: 'root' })
export class BranchLinksService {
  private readonly store = inject(Store);
  private readonly runtime = inject(RUNTIME);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly attributionLinks = inject(AttributionLinksPort);
  private readonly deepLinkProvider = inject(DeepLinkProvider);

  async createBranchUniversalObjectFromEvent(
    eventItem: EventItem,
  ): Promise<BranchUniversalObject | undefined> {
    // Stays pending until there is a user id, as the link's metadata names the user. Callers must
    // not count on a prompt answer while nobody is known.
    const userId = await firstValueFrom(this.store.select(AuthSelectors.selectUserId).pipe(filterNotNull()));
    const { basicEventInfo, selectedPerformance } = eventItem;
    const route = `performances/${eventItem.id}/${selectedPerformance?.id}`;
    return this.createBranchUniversalObject({
      canonicalIdentifier: `${this.saleschannelConfig().SALESCHANNEL}/performance`,
      title: toPlainText(basicEventInfo.name),
      contentDescription: basicEventInfo.hostName,
      contentImageUrl: sharedPicture(eventItem),
      contentMetadata: {
        userId,
        ...routeFields(route),
        performanceId: selectedPerformance?.id,
      },
    });
  }

  async createBranchUniversalObject(
    content: LinkedContent,
    skipRegister = false,
  ): Promise<BranchUniversalObject | undefined> {
    // Creating the object never rejects for the caller; `undefined` stands for a failure, and
    // `generateShortUrl` accepts it.
    const object = await this.attributionLinks.createBranchUniversalObject(content).catch(() => undefined);
    if (object && !skipRegister) {
      // Started without being awaited, so that the link isn't held up. The `catch` is needed all
      // the same, or a failure would become an unhandled rejection.
      object.registerView().catch(() => undefined);
      if (this.runtime.isNative && this.runtime.platform === 'ios') {
        object.listOnSpotlight().catch(() => undefined);
      }
    }
    return object;
  }

  /**
   * The configuration is read on each call, so a changed sales channel takes effect with the next
   * link.
   */
  createDesktopUrl(eventItem: EventItem, channel: string): string {
    return findDesktopUrl(eventItem, channel, this.saleschannelConfig());
  }

  async generateShortUrl(
    object: BranchUniversalObject | undefined,
    feature: string,
    desktopUrl: string,
  ): Promise<DeepLink> {
    if (!object) throw new ReferenceError('No Branch Universal Object found');
    // A rejection here does reach the caller, and then nothing is reported to the back end,
    // because there is no link yet.
    const link = await object.generateShortUrl(
      { feature, channel: this.saleschannelConfig().SALESCHANNEL },
      { $desktop_url: desktopUrl },
    );
    this.syncWithServer(link);
    return link;
  }

  /** Tells the back end of the link, which also works if that fails. */
  private syncWithServer(link: DeepLink): void {
    // The empty error handler matters: without one, RxJS would throw the failure as an uncaught
    // error.
    this.deepLinkProvider.addLinkInApp$(link).subscribe({ error: () => undefined });
  }
}
