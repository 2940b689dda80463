/*
 * Lists which account and region actions are reported, and with what. Each row pairs an action
 * with a function that returns the events to send. `toBoth` returns a list and is spread where a
 * single event joins it.
 */
import { AuthActions } from '@app/store/auth/auth.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toBranch, toFacebook } from './tracking-events';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const AccountTrackingEffects: TrackingRow[] = [
  track(AuthActions.registerSuccess, () => [
    ...toBoth('Registration completed'),
    toFacebook(SocialAnalyticsEventName.EVENT_NAME_COMPLETED_REGISTRATION),
  ]),
  track(AuthActions.loginExistingUserSuccess, () => [toBranch('Login')]),
  track(RegionActions.hasBeenChanged, ({ userChangedRegion }, { read }) => {
    const region = read(RegionsSelectors.selectSelectedRegion);
    // An empty list reports nothing, as when the app itself set the region.
    if (!userChangedRegion || !region) return [];
    return toBoth('Change Region', { regionId: region.id, regionName: region.label });
  }),
];
