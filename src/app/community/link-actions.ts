import type { Action } from '@ngrx/store';
import type { DeepLinkData } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { RouterActions } from '@app/store/overlays/router.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { RegionActions } from '@app/store/regions/region.actions';

/**
 * What following a link amounts to, apart from the sign-in. The region comes before the page that shows it. A login
 * link's page waits until it is settled who is signed in.
 */
export function linkActions(link: DeepLinkData): Action[] {
  const { feature, hasLostSeats, linkClickId, region, secureToken } = link;
  const actions: Action[] = [];
  if (feature === 'referral' && linkClickId) {
    actions.push(ReferralActions.setReferralLinkClick({ referralLinkClickId: Number(linkClickId) }));
  }
  if (region) {
    actions.push(RegionActions.set({ regionId: Number(region), userChangedRegion: false }));
  }
  if (hasLostSeats) {
    const options = { message: 'generic.error.REMOTESESSIONEXPIRED', buttons: ['OK'] };
    actions.push(AlertActions.create({ options }));
  }
  return secureToken ? actions : [...actions, ...openPage(link)];
}

/**
 * Whether a link waits for the session: one that signs somebody in, an invitation, which counts by its click, and a link of
 * which only the click is left to be registered. All other pages wait for the session by themselves where they need it.
 */
export function needsSession({ secureToken, isBranchLink, feature, deeplinkUrl }: DeepLinkData): boolean {
  return !!secureToken || (!!isBranchLink && (feature === 'referral' || !deeplinkUrl));
}

/** The query goes separately: within a path, the router would take it for a part of the last id. */
export function openPage({ deeplinkUrl }: DeepLinkData): Action[] {
  if (!deeplinkUrl) return [];
  const [path, query] = deeplinkUrl.split(/\?(.*)/s);
  return [
    query
      ? RouterActions.navigate([path], { queryParams: Object.fromEntries(new URLSearchParams(query)) })
      : RouterActions.navigate([path]),
  ];
}
