/*
 * Pins the type texts of some actions, and the shape of the one that carries a whole session. The
 * property names in the code may differ from the texts, as in `fetchSingleSucess`, and can be
 * renamed without changing what is logged.
 */
import { describe, expect, it } from 'vitest';
import type { CookieSession } from '@app/core/records';
import { AuthActions } from './auth/auth.actions';
import { HostsActions } from './host-items/hosts.actions';
import { MessagesActions } from './messages/messages.actions';
import { PackageReservationActions } from './package-reservation/package-reservation.actions';
import { PackageActions } from './package/package.actions';
import { PerformanceAlertsActions } from './performance-alert/performance-alerts.actions';
import { QuotaActions } from './quota/quota.actions';
import { RecommendationsActions } from './recommendations/recommendations.actions';
import { PassbookTrackingActions } from './tracking/passbook-tracking.actions';

describe('actions', () => {
  // Spellings that invite a correction. Logs and analytics know the actions by these texts.
  it.each([
    ['[Quota] Check Eligiblity', QuotaActions.checkEligibility],
    ['[Quota] Check Eligibility Error', QuotaActions.checkEligibilityError],
    ['[Tracking] Openend Package Info', PackageActions.openedPackageInfo],
    ['[Packages] Fetch', PackageActions.fetch],
    ['[Package] Fetch Success', PackageActions.fetchSuccess],
    ['[Package Reservation] clear', PackageReservationActions.clear],
    ['[TRACKING] Send to Passbook', PassbookTrackingActions.sendToPassbook],
    [
      '[Performance Alerts] Fetch performance Alert Event',
      PerformanceAlertsActions.fetchPerformanceAlertEvent,
    ],
    ['[Hosts] Fetch Single Success', HostsActions.fetchSingleSucess],
    ['[QueueIt] Check QueueIt', AuthActions.checkQueueIt],
    ['[Messages] Count New', MessagesActions.countNew],
    ['[Recommendations] Count New', RecommendationsActions.countNew],
  ])('%s', (expected, { type }) => {
    // NgRx puts the type on the creator itself, so no action has to be created and no payload made
    // up.
    expect(type).toBe(expected);
  });

  // The fields of the session lie beside `type` in the action, not under a key of their own.
  it('copies the whole session, known fields or not', () => {
    // The cast lets a field through that the type doesn't know, like one the server adds later.
    const session = { cookies: {}, addedLater: 1 } as CookieSession;
    const action = AuthActions.requestCookiesSuccess(session);

    expect(action).toEqual({ type: '[Auth] Request Cookies Success', cookies: {}, addedLater: 1 });
    // The creator must not write `type` into the object it was given.
    expect(session).toStrictEqual({ cookies: {}, addedLater: 1 });
  });
});
