import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api } from '@app/core/http/api';
import { DevicePort } from '@app/core/platform/device.port';
import type { DeepLink, DeepLinkClick, DeepLinkData, ReferralCampaign, User } from '@app/core/records';

export interface ParsedLink {
  scheme?: string;
  path?: string;
  /** Values as they stand in the link, not decoded. */
  queryParams?: Record<string, string | undefined>;
}

@Injectable({ providedIn: 'root' })
export class DeepLinkProvider {
  private readonly api = inject(Api);
  private readonly device = inject(DevicePort);

  async createLinkClick(
    { timestamp, url, branchLinkId }: Pick<DeepLinkData, 'timestamp' | 'url' | 'branchLinkId'>,
    user: User,
  ): Promise<DeepLinkClick> {
    return {
      clickDate: timestamp,
      url,
      clickedById: user.id,
      uuid: await this.device.getId(),
      currentSalesChannelKey: this.api.channel,
      linkId: branchLinkId,
    };
  }

  /** Answers with the click and its id. */
  registerLinkClick$(click: DeepLinkClick): Observable<DeepLinkClick> {
    return this.api.post<DeepLinkClick>('/deeplinking/click', click, { type: 'deeplink-click' });
  }

  /** Lets the back end know a link that was made in the app. The link is marked as this edition's. */
  addLinkInApp$(link: DeepLink): Observable<unknown> {
    link.currentSalesChannelKey = this.api.channel;
    return this.api.post('/deeplinking/link/add', link, { type: 'deeplink', unread: true });
  }

  /** The link that was followed with this click. */
  getLinkByLinkClickId$(clickId: number): Observable<DeepLink> {
    return this.api.get<DeepLink>(`/deeplinking/link/get/byclickid/${clickId}`);
  }

  getDefaultCampaignInformation$(): Observable<ReferralCampaign> {
    return this.api.get<ReferralCampaign>(`/deeplinking/app/campaign/info/${this.api.channel}`);
  }

  /** Takes a link apart: "app://performances/1/2?region=3". A second "?" leaves it without parameters. */
  parseDeepLink(link?: string): ParsedLink {
    if (!link) return {};
    const [scheme, address] = link.indexOf('://') > 0 ? link.split('://') : [undefined, link];
    const [path, query, ...rest] = address.split('?');
    if (query === undefined || rest.length) return { scheme, path };
    const parameters = query.split('&').map((parameter) => parameter.split('='));
    return {
      scheme,
      path,
      queryParams: Object.fromEntries(parameters.map(([name, value]) => [name, value])),
    };
  }
}
