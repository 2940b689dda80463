/*
 * Works out what to show about the person a ticket is assigned to: the memberships, an outstanding
 * consent and the reason for a rejection. Everything is computed from the inputs and the signed-in
 * customer, so it follows when the parent passes a new assignment. The component changes nothing
 * itself; removing, refreshing and signing up are left to the parent through outputs.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close, sync } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { AssignedUser, Package, Subscription, User } from '@app/core/records';
import {
  displayDateInZone,
  toPlainText,
  TicketAssignmentRejectReason,
  TicketAssignmentStatus,
} from '@app/core/records';
import { KnownPipe } from '@app/shared/pipes/known.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';
import { membershipRow } from './membership-row';

/**
 * The two rejection reasons that are passed on to the view.
 */
const { DOUBLEBOOKING, SUBSCRIPTIONSPECIALVALIDITY } = TicketAssignmentRejectReason;

/** Whom a ticket is for, and what this person has still to do for it. */
@Component({
  selector: 'qz-assigned-user',
  imports: [IonButton, IonIcon, KnownPipe, NgTemplateOutlet, SafeHtmlPipe, TranslatePipe],
  templateUrl: './assigned-user.component.html',
  styleUrl: './assigned-user.component.css',
})
export class AssignedUserComponent {
  private readonly customer = injectRead()(AuthSelectors.selectUser);
  protected readonly appName = inject(SALESCHANNEL_CONFIG)().AppName;
  protected readonly plain = toPlainText;

  readonly assignedUser = input.required<AssignedUser>();
  /** Without it only the memberships are shown. */
  readonly checksAssignedUser = input(true);
  readonly package = input<Package>();
  readonly showDeleteUser = input(true);
  readonly disableInput = input(false);

  readonly qzRemove = output<AssignedUser>();
  readonly qzRefresh = output<AssignedUser>();
  /**
   * Carries the user along with the subscription, so the parent knows whom to sign up and for
   * what.
   */
  readonly qzSignUpUser = output<{ subscription: Subscription; user: User }>();

  protected readonly memberships = computed(() => {
    const { subscriptions = [], userEmail } = this.assignedUser();
    // The email tells whether the ticket is the customer's own. That matters for signing up:
    // customers may do it for themselves wherever activation is possible, but for others only
    // where the subscription permits it.
    const isCustomer = userEmail === this.customer?.email;
    return subscriptions.map((subscription) => ({
      subscription,
      ...membershipRow(subscription, isCustomer),
    }));
  });
  /** Whether the ticket's holder has yet to agree. False while the back end is being told who it is. */
  protected readonly isPending = computed(() => {
    const { hasPermission, status } = this.assignedUser();
    // Permission or, failing that, status shows that the back end has answered. With neither, the
    // input being disabled means the answer is still awaited, so nothing is pending yet. A
    // permission of false counts as an answer and leaves the ticket pending.
    const isKnown = (hasPermission ?? status) !== undefined || !this.disableInput();
    return !hasPermission && isKnown;
  });
  protected readonly rejectReason = computed(() => {
    const { status, rejectReason } = this.assignedUser();
    // Any other reason gives undefined, and so does a reason whose status isn't REJECTED.
    const isTold = rejectReason === DOUBLEBOOKING || rejectReason === SUBSCRIPTIONSPECIALVALIDITY;
    return status === TicketAssignmentStatus.REJECTED && isTold ? rejectReason : undefined;
  });
  /** Until when a membership must be valid for the package. */
  protected readonly minValidity = computed(() => {
    // Shown only if the package sets a date and the rejection was about validity; a double booking
    // shows no date.
    const date = this.package()?.minSubscriptionValidity;
    return date && this.rejectReason() === SUBSCRIPTIONSPECIALVALIDITY
      ? displayDateInZone({ date, format: 'DDD' })
      : undefined;
  });

  constructor() {
    addIcons({ close, sync });
  }
}
