import type { Action } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';
import { RouterActions } from '../overlays/router.actions';
import { ReferralActions } from '../referral/referral.actions';
import { RegionActions } from '../regions/region.actions';

/** What following a link amounts to, apart from the sign-in. The region comes before the page that shows it. */
export function linkActions(link: DeepLinkData): Action[] {
  const { feature, linkClickId, region, deeplinkUrl } = link;
  const actions: Action[] = [];
  if (feature === 'referral' && linkClickId) {
    actions.push(ReferralActions.setReferralLinkClick({ referralLinkClickId: Number(linkClickId) }));
  }
  if (region) {
    actions.push(RegionActions.set({ regionId: Number(region), userChangedRegion: false }));
  }
  if (deeplinkUrl) actions.push(RouterActions.navigate([deeplinkUrl]));
  return actions;
}
