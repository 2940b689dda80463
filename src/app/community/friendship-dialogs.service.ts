/*
 * Leads the user through adding a friend, answering a request and withdrawing one. Each dialog
 * passes through the same gate, which admits one at a time and turns an error into a toast. The
 * choice comes back as the role of the pressed button and becomes an action for the permissions.
 * Its outcome is awaited apart from the dialog, and the lists change through the store.
 */
import { inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { LoginService } from '@app/account/login.service';
import { injectAskForOtherUser } from '@app/checkout/obtain-other-user/ask-for-other-user';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import type { Friend } from '@app/core/records';
import { FriendRelation } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { FriendsActions } from '@app/store/friends/friends.actions';
import { injectAsk } from '@app/store/inject-ask';
import { showToast } from '@app/store/overlays/toast.actions';
import { PermissionsActions } from '@app/store/permission/permissions.actions';

/** How friendships begin. One dialog after the other: a second tap would open a second one. */
@Injectable({ providedIn: 'root' })
export class FriendshipDialogsService {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly loginService = inject(LoginService);
  private readonly askForOtherUser = injectAskForOtherUser();
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);

  private readonly runAlone = createRunAlone();

  /** Lets the user name somebody, after signing in where that is needed. */
  addFriend({ fetchWishlist }: { fetchWishlist: boolean }): Promise<void> {
    return this.open(async () => {
      // Somebody who is signed in skips the login. Whoever breaks it off ends the dialog here,
      // without a message.
      if (!this.authenticated() && !(await this.loginService.loginWithModal())) return;
      const person = await this.askForOtherUser({ canAddCurrentUser: false });
      // Neither a user nor an e-mail address means that nobody was named, so nothing has to be
      // loaded.
      if (!person?.user && !person?.email) return;
      const stati = [FriendRelation.Approved, FriendRelation.InvitedFriend];
      // The person may be a friend by now or merely invited, so both lists are renewed. This
      // happens before the alert, so that they load while it is still open.
      this.store.dispatch(FriendsActions.fetch({ stati, fetchWishlist }));
      // The alert tells of an invitation. With a permission already given there is nothing to wait
      // for, so it is left out.
      if (!person.email || person.hasPermission) return;
      await this.alerts.ask({
        header: 'community.alert.added.header',
        subHeader: 'community.alert.added.subHeader',
        buttons: ['Ok'],
      });
    });
  }

  answerRequest(friend: Friend): Promise<void> {
    return this.open(async () => {
      // Closing the alert in another way gives neither of the two roles, and then nothing is sent.
      const role = await this.askAbout('request', friend, [
        { text: 'reject', role: 'reject' },
        { text: 'approve', role: 'approve' },
      ]);
      const id = friend.permissionId;
      // Not awaited, so the dialog is over as soon as the choice is made, and the next request can
      // be opened while the call is still running.
      if (role === 'approve') void this.send(PermissionsActions.approve({ id }));
      if (role === 'reject') void this.send(PermissionsActions.reject({ id }));
    });
  }

  withdrawRequest(friend: Friend): Promise<void> {
    return this.open(async () => {
      // Keeping has the role 'cancel' and is treated like closing the alert: only 'destructive'
      // goes on.
      const role = await this.askAbout('pendingRequest', friend, [
        { text: 'keep', role: 'cancel' },
        { text: 'delete', role: 'destructive' },
      ]);
      // Withdrawing one's own request and refusing another's use the same action; the permission's
      // id tells which is meant.
      if (role === 'destructive') void this.send(PermissionsActions.reject({ id: friend.permissionId }));
    });
  }

  /** A failure leaves the request in the list, as if nobody had answered it. */
  private async send(change: Action): Promise<void> {
    const { fetchSingleSuccess, fetchError } = PermissionsActions;
    // Waits for whichever of the two actions comes first.
    const answer = await this.ask(change, [fetchSingleSuccess, fetchError]);
    if (answer?.type === fetchError.type) this.store.dispatch(showToast('friends.remove-friend.error'));
  }

  private askAbout(
    question: 'request' | 'pendingRequest',
    { firstname = '', lastname = '' }: Friend,
    buttons: { text: string; role: string }[],
  ): Promise<string | undefined> {
    // The question is part of the key: 'request' and 'approve' give friends.request.approve.
    // Header, subheader and buttons all receive both names to fill in.
    const toText = (key: string) => this.text(`friends.${question}.${key}`, { firstname, lastname });
    return this.alerts.ask({
      header: toText('header'),
      subHeader: toText('subHeader'),
      buttons: buttons.map(({ text, role }) => ({ text: toText(text), role })),
    });
  }

  /**
   * The error is caught inside the function that runs alone, so the promise given to callers
   * resolves after a failed dialog too, and they may ignore it.
   */
  private open(dialog: () => Promise<void>): Promise<void> {
    return this.runAlone(() =>
      // Without a network a dialog's code can't be fetched.
      dialog().catch(() => this.store.dispatch(showToast('loading.failed'))),
    );
  }
}
