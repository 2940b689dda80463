import { describe, expect, it } from 'vitest';
import type { CookieSession, SupportTicket } from '@app/core/records';
import { AppUpdateActions } from './app-update/app-update.actions';
import { AuthActions } from './auth/auth.actions';
import { HostsActions } from './host-items/hosts.actions';
import { MessagesActions } from './messages/messages.actions';
import { OrdersActions } from './orders/orders.actions';
import { ModalActions } from './overlays/modal.actions';
import { RouterActions } from './overlays/router.actions';
import { PackageReservationActions } from './package-reservation/package-reservation.actions';
import { PackageActions } from './package/package.actions';
import { PerformanceAlertsActions } from './performance-alert/performance-alerts.actions';
import { QuotaActions } from './quota/quota.actions';
import { RecommendationsActions } from './recommendations/recommendations.actions';
import { PassbookTrackingActions } from './tracking/passbook-tracking.actions';
import { ZendeskActions } from './user/zendesk.actions';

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
    expect(type).toBe(expected);
  });

  const ticket = { supportFormType: 'general-request', data: { request: {} } } as unknown as SupportTicket;

  it.each([
    [AppUpdateActions.checkForUpdate(), { manually: undefined }],
    [AppUpdateActions.checkForUpdate({ manually: true }), { manually: true }],
    [RouterActions.navigate(['cart', 12]), { commands: ['cart', 12], extras: {} }],
    [ModalActions.dismiss({ success: true }), { data: { success: true }, role: undefined, id: undefined }],
    [ModalActions.dismiss(null, 'cancel', 'form'), { data: null, role: 'cancel', id: 'form' }],
    [OrdersActions.fetchCurrent(), {}],
    [OrdersActions.fetchCurrent({ offset: 0, limit: 10 }), { offset: 0, limit: 10 }],
    [ZendeskActions.sendTicket(ticket), ticket],
  ])('%o carries what it was called with', ({ type, ...payload }, expected) => {
    expect(type).toBeTruthy();
    expect(payload).toStrictEqual(expected);
  });

  it('copies the whole session, known fields or not', () => {
    const session = { cookies: {}, addedLater: 1 } as CookieSession;
    const action = AuthActions.requestCookiesSuccess(session);

    expect(action).toEqual({ type: '[Auth] Request Cookies Success', cookies: {}, addedLater: 1 });
    expect(session).toStrictEqual({ cookies: {}, addedLater: 1 });
  });
});
