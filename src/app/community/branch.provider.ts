import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { firstValueFrom, mergeMap, Subject } from 'rxjs';
import type { BranchUniversalObject, LinkedContent } from '@app/core/platform/attribution-links.port';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { inTime } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import type { DeepLink, DeepLinkData, EventItem } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { AppSelectors } from '@app/store/app/app.selectors';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { BranchActions } from '@app/store/deep-link/branch.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { DeepLinkSelectors } from '@app/store/deep-link/deep-link.selectors';
import { takeKeptLink } from '@app/store/deep-link/kept-link';
import { injectOnDemand } from '@app/store/inject-on-demand';
import type { BranchLinksService } from './branch-links.service';
import { DeepLinkProvider } from './deep-link.provider';
import { needsSession } from './link-actions';
import type { LinkFields } from './link-fields';
import { readParameters, readRoute, readText } from './link-fields';

const LINK_PATIENCE_MS = 3000;

const selectLinkToFollow = createSelector(
  AppSelectors.selectIntroFinished,
  AuthSelectors.selectUserInitialized,
  DeepLinkSelectors.selectDeepLinkData,
  (introFinished, userInitialized, link) =>
    link && introFinished && (userInitialized || !needsSession(link)) ? link : undefined,
);

/**
 * Receives the links that open the app, and holds them back until the intro is over and there is the session that some of
 * them need, like those of push messages. What makes new links loads with the first of them.
 */
@Injectable({ providedIn: 'root' })
export class BranchProvider {
  private readonly store = inject(Store);
  private readonly runtime = inject(RUNTIME);
  private readonly attributionLinks = inject(AttributionLinksPort);
  private readonly deepLinkProvider = inject(DeepLinkProvider);
  private readonly starts$ = new Subject<void>();
  private readonly branchLinks$ = injectOnDemand(
    async () => (await import('./branch-links.service')).BranchLinksService,
  );

  /** The link for which the app has restarted. One that is kept from now on is for the next start. */
  private keptLink = takeKeptLink();

  /** What the latest question for a link has brought, or will bring. */
  private link: Promise<LinkFields | undefined> = Promise.resolve(undefined);

  constructor() {
    this.starts$
      .pipe(
        mergeMap(() => (this.link = this.attributionLinks.initSession().catch(() => undefined))),
        filterNotNull(),
        takeUntilDestroyed(),
      )
      .subscribe((link) => this.save(link));
    // A push message may also be opened while the app is in front, or arrive after the app has come back.
    this.store
      .select(selectLinkToFollow)
      .pipe(filterNotNull(), takeUntilDestroyed())
      .subscribe((deepLinkData) => this.store.dispatch(DeepLinkActions.handleDeepLinkData({ deepLinkData })));
  }

  /** At the start and on every return to the foreground: asks for the link that brought the user here. */
  init(): void {
    const deepLinkData = this.keptLink;
    this.keptLink = undefined;
    if (deepLinkData) this.store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
    this.starts$.next();
  }

  /** Waits a little for the link that has brought the user here, if it is still on its way. */
  async linkIsHere(): Promise<void> {
    await inTime(this.link, LINK_PATIENCE_MS).catch(() => undefined);
  }

  async logout$(): Promise<void> {
    await this.attributionLinks.logout().catch(() => undefined);
  }

  setIdentity$(userId: string): Promise<unknown> {
    return this.attributionLinks.setIdentity(userId);
  }

  setTrackingDisabled(disabled: boolean): void {
    this.attributionLinks.disableTracking(disabled).catch(() => undefined);
  }

  sendBranchEvent(name: string, parameters?: Record<string, unknown>): void {
    this.attributionLinks.sendBranchEvent(name, parameters).catch(() => undefined);
  }

  /** Waits for a user. Undefined when Branch fails. */
  async createBranchUniversalObjectFromEvent(
    eventItem: EventItem,
  ): Promise<BranchUniversalObject | undefined> {
    return (await this.loadLinks()).createBranchUniversalObjectFromEvent(eventItem);
  }

  /** Undefined when Branch fails. */
  async createBranchUniversalObject(
    content: LinkedContent,
    skipRegister?: boolean,
  ): Promise<BranchUniversalObject | undefined> {
    return (await this.loadLinks()).createBranchUniversalObject(content, skipRegister);
  }

  /** Where a link to an event leads on a desktop computer. */
  async createDesktopUrl(eventItem: EventItem, channel: string): Promise<string> {
    return (await this.loadLinks()).createDesktopUrl(eventItem, channel);
  }

  async generateShortUrl(
    object: BranchUniversalObject | undefined,
    feature: string,
    desktopUrl: string,
  ): Promise<DeepLink> {
    return (await this.loadLinks()).generateShortUrl(object, feature, desktopUrl);
  }

  parseDeepLinkData(link: LinkFields): DeepLinkData {
    const nonBranchLink = readText(link, '+non_branch_link');
    const { path, queryParams } = this.deepLinkProvider.parseDeepLink(nonBranchLink);
    return {
      isBranchLink: link['+clicked_branch_link'] === true,
      nonBranchLink,
      branchLinkId: readText(link, '~id'),
      deeplinkUrl: path || readRoute(link, this.runtime, 'deeplink_url', '$deeplink_url', '$deeplink_path'),
      secureToken: readText(link, 'token'),
      clientToken: readText(link, 'clienttoken'),
      email: readText(link, 'email'),
      url: readText(link, '~referring_link'),
      region: readText(link, 'region'),
      promotionCode: readText(link, 'promotion_code'),
      promotionCodeLabel: readText(link, 'promotion_code_label'),
      feature: readText(link, '~feature'),
      channel: readText(link, '~channel'),
      campaign: readText(link, '~campaign'),
      partner: readText(link, 'partner'),
      title: readText(link, '$marketing_title'),
      firstSession: link['+is_first_session'] === true,
      timestamp: new Date().toISOString(),
      ...readParameters(queryParams),
    };
  }

  private loadLinks(): Promise<BranchLinksService> {
    return firstValueFrom(this.branchLinks$);
  }

  private save(link: LinkFields): void {
    if (link['+clicked_branch_link'] === true) {
      const deepLinkData = this.parseDeepLinkData(link);
      this.store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
      this.store.dispatch(BranchActions.openByBranch({ deepLinkData }));
      return;
    }
    const { path, queryParams } = this.deepLinkProvider.parseDeepLink(readText(link, '+non_branch_link'));
    if (path === undefined) return;
    const deepLinkData: DeepLinkData = {
      isBranchLink: false,
      deeplinkUrl: path,
      region: queryParams?.['region'],
      promotionCode: queryParams?.['promotion_code'],
      promotionCodeLabel: queryParams?.['promotion_code_label'],
    };
    this.store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData }));
  }
}
