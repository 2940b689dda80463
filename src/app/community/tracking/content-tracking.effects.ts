/*
 * Lists what is reported for clicks on categories and hosts and for openings through Branch. The
 * clicks go to Facebook as well, with id and title repeated under its own parameter names.
 */
import { BranchActions } from '@app/store/deep-link/branch.actions';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { QueryItemActions } from '@app/store/query-items/query-item.actions';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toFacebook } from './tracking-events';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

const { EVENT_PARAM_CONTENT_ID, EVENT_PARAM_CONTENT_TYPE, EVENT_PARAM_DESCRIPTION } =
  SocialAnalyticsEventName;

export const ContentTrackingEffects: TrackingRow[] = [
  track(QueryItemActions.clicked, ({ queryItem }) => {
    // Without an item there is nothing to name, so nothing is reported.
    if (!queryItem) return [];
    const { id, title } = queryItem;
    return [
      ...toBoth('Click Category', { categoryId: id, categoryName: title }),
      toFacebook('Click Category', {
        [EVENT_PARAM_CONTENT_ID]: id,
        [EVENT_PARAM_DESCRIPTION]: title,
        [EVENT_PARAM_CONTENT_TYPE]: 'category',
      }),
    ];
  }),
  track(HostsActions.clicked, ({ host }) => {
    if (!host?.hostBasicInfo) return [];
    const { id, name, partnerId } = host.hostBasicInfo;
    // The shared part of both reports; the Facebook one adds its own keys to it.
    const parameters = { name, host_id: id, partner_id: partnerId };
    return [
      ...toBoth('Click Host', parameters),
      toFacebook('Click Host', {
        ...parameters,
        [EVENT_PARAM_CONTENT_ID]: id,
        [EVENT_PARAM_DESCRIPTION]: name,
      }),
    ];
  }),
  track(BranchActions.openByBranch, ({ deepLinkData }) => {
    // Picks six fields by name, so anything else in the link's data stays out of the report.
    const { firstSession, channel, feature, title, campaign, partner } = deepLinkData;
    return toBoth('Branch open', { firstSession, channel, feature, title, campaign, partner });
  }),
];
