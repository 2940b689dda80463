import type { Action } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';
import { AuthActions } from '../auth/auth.actions';
import { RouterActions } from '../overlays/router.actions';
import { ReferralActions } from '../referral/referral.actions';
import { RegionActions } from '../regions/region.actions';

/** What following a link amounts to. The region comes before the page that shows it, the sign-in last. */
export function linkActions(link: DeepLinkData): Action[] {
  const { feature, linkClickId, region, deeplinkUrl, secureToken, clientToken = '', email = '' } = link;
  const actions: Action[] = [];
  if (feature === 'referral' && linkClickId) {
    actions.push(ReferralActions.setReferralLinkClick({ referralLinkClickId: Number(linkClickId) }));
  }
  if (region) {
    actions.push(RegionActions.set({ regionId: Number(region), userChangedRegion: false }));
  }
  if (deeplinkUrl) actions.push(RouterActions.navigate([deeplinkUrl]));
  if (secureToken) {
    actions.push(AuthActions.tokenLogin({ secureToken, clientToken, userEmail: email }));
  }
  return actions;
}
