import { computed, DestroyRef, inject, Injectable } from '@angular/core';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { injectCustomerForm } from '@app/account/customer-form';
import { injectPersonChooser, nameOf } from '@app/account/person-chooser';
import { AlertService } from '@app/core/overlays/alert.service';
import { injectText } from '@app/core/overlays/inject-text';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { AssignedUser, SeatId, SeatReservation, User } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { injectRead } from '@app/store/inject-read';
import { showToast } from '@app/store/overlays/toast.actions';
import { isSameReservation } from '@app/store/performance-reservation/is-same-reservation';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { PerformanceReservationSelectors } from '@app/store/performance-reservation/performance-reservation.selectors';
import { PermissionSelectors } from '@app/store/permission/permission.selectors';
import { PermissionsActions } from '@app/store/permission/permissions.actions';
import { injectAskForOtherUser } from '../obtain-other-user/ask-for-other-user';
import { injectCartRoute } from './cart-route';

/** How often the customer looks whether somebody has agreed before they may ask them once more. */
const PATIENCE = 3;

/** Says whom the tickets in the cart are for. Provided by the cart's page, and ends with it. */
@Injectable()
export class TicketHoldersService {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly ask = injectAsk();
  private readonly destroyRef = inject(DestroyRef);
  private readonly text = injectText();
  private readonly alerts = inject(AlertService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly choosePerson = injectPersonChooser();
  private readonly askForOtherUser = injectAskForOtherUser();
  private readonly askForContact = injectCustomerForm();
  private readonly performanceId = injectCartRoute().performanceId;

  private readonly selected = this.store.selectSignal(
    PerformanceReservationSelectors.selectSelected(this.performanceId),
  );
  private readonly customer = this.store.selectSignal(AuthSelectors.selectUser);
  /** The customer has none of the tickets yet. */
  readonly canAddCurrentUser = computed(() => !this.hasTicket(this.customer()?.email));
  private readonly refreshsPerUser = new Map<string, number>();
  /** One thing after another: a second tap would open a second dialog. */
  private readonly runAlone = createRunAlone();

  /** Asks whom a ticket is for: somebody whom the customer may book for already, or somebody new. */
  addUser({ externalId: seatId }: SeatReservation): Promise<void> {
    return this.once(async () => {
      const people = this.read(PermissionSelectors.selectPermittedUsers);
      const options = [...people].map(([id, person]) => ({ value: String(id), label: nameOf(person) }));
      const { email } = this.customer() ?? {};
      if (options.length && email && this.canAddCurrentUser()) {
        options.push({
          value: email,
          label: this.text('cart-configuration.user.addmyself'),
        });
      }
      const choice = options.length ? await this.choosePerson(options) : { isNew: true };
      if (!choice) return;
      const person = people.find((_, id) => String(id) === choice.value);
      if (choice.isNew || !choice.value) await this.openAddUserModal(seatId);
      else if (choice.value === email) await this.assign(seatId, this.customer());
      else await this.assign(seatId, person);
    });
  }

  addCurrentUser(seatId: SeatId): Promise<void> {
    return this.once(() => this.assign(seatId, this.customer()));
  }

  removeUser(seatId: SeatId): void {
    this.store.dispatch(
      PerformanceReservationActions.removeUser({ performanceId: this.performanceId, seatId }),
    );
  }

  addContact(seat: SeatReservation): Promise<void> {
    return this.once(() => this.openContactForm(seat));
  }

  /** Looks whether somebody has agreed or become a member meanwhile. */
  refresh({ userEmail, hasPermission }: AssignedUser): Promise<void> {
    return this.once(async () => {
      const count = (this.refreshsPerUser.get(userEmail) ?? 0) + 1;
      this.refreshsPerUser.set(userEmail, count);
      const mayAskAgain = !hasPermission && count % PATIENCE === 0;
      const hasFailed = mayAskAgain && !(await this.offerAnotherRequest(userEmail));
      if (this.destroyRef.destroyed) return;
      this.store.dispatch(
        hasFailed
          ? showToast('friends.remove-friend.error')
          : showToast('package.select-people.toast.refresh', { duration: 2000 }),
      );
      const { performanceId } = this;
      // Without its quota the reservation would be taken for another one.
      const quotaId = this.selected()?.quotaId;
      this.store.dispatch(PerformanceReservationActions.fetch({ performanceId, quotaId }));
    });
  }

  private async openAddUserModal(seatId: SeatId): Promise<void> {
    const data = await this.askForOtherUser({ canAddCurrentUser: this.canAddCurrentUser() });
    if (data?.addCurrentUser) return this.assign(seatId, this.customer());
    if (!data) return;
    const assigned = this.assign(seatId, data.user ?? data.permitter ?? { email: data.email });
    this.store.dispatch(PermissionsActions.fetch());
    await assigned;
  }

  /** Names the holder of a ticket. Only the e-mail address is known of somebody who has yet to agree. */
  private async assign(seatId: SeatId, person?: Partial<User>): Promise<void> {
    const email = person?.email;
    if (!email || this.isAlreadyAdded(email)) return;
    const { performanceId } = this;
    const addUser = PerformanceReservationActions.addUser({ performanceId, seatId, email });
    if (!this.selected()?.contactForm?.perTicket) return this.store.dispatch(addUser);

    // Where everybody is wanted by name, the form follows as soon as the ticket has its holder. A reservation that ends
    // without an answer dismisses the overlay itself.
    void this.loadingProvider.present();
    await this.askForReservation(addUser);
    await this.loadingProvider.dismiss();
    // A failed or later answer may know nothing of the ticket, or of its holder.
    const seat = this.selected()?.seatReservations.find(({ externalId }) => externalId === seatId);
    if (!this.destroyRef.destroyed && seat && isFor(seat, email)) await this.openContactForm(seat, person);
  }

  private isAlreadyAdded(email: string): boolean {
    if (!this.hasTicket(email)) return false;
    this.store.dispatch(showToast('subscription.reservation.alreadyadded', { duration: 4000 }));
    return true;
  }

  private hasTicket(email?: string): boolean {
    return !!this.selected()?.seatReservations.some((seat) => isFor(seat, email));
  }

  private askForReservation(request: Action): Promise<unknown> {
    const { performanceId } = this;
    const { reserveSuccess, fetchError } = PerformanceReservationActions;
    const held = PerformanceReservationSelectors.selectReservationByPerformanceId(performanceId);
    return this.ask(
      request,
      [reserveSuccess, fetchError],
      (answer) =>
        answer.performanceId === performanceId &&
        (answer.type === fetchError.type ||
          isSameReservation(this.read(held), answer.performanceReservation)),
    );
  }

  private async openContactForm(seatReservation: SeatReservation, person?: Partial<User>): Promise<void> {
    const { contactForm, seatReservations } = this.selected() ?? {};
    if (!contactForm || !seatReservations) return;
    const { externalId, assignedUser } = seatReservation;
    const holder = assignedUser?.assignmentDuplicationOfExecutingUser ? undefined : assignedUser?.user;
    const { performanceId } = this;
    const ticket = { performanceId, seatReservation, seatReservations, user: (person ?? holder) as User };
    const { model: contact, refuse } = (await this.askForContact(contactForm, ticket)) ?? {};
    if (!contact && !refuse) return;
    const isTaken = ({ externalId: id, contact: other }: SeatReservation) =>
      id !== externalId && other?.id === contact?.id;
    if (contact && this.selected()?.seatReservations.some(isTaken)) {
      void this.alerts.show({ message: 'contact.error.alreadyinuse', buttons: ['Ok'] });
      return;
    }
    this.store.dispatch(
      PerformanceReservationActions.addContact({ performanceId, seatReservation, contact, refuse }),
    );
  }

  /** False when the request could not be sent. */
  private async offerAnotherRequest(email: string): Promise<boolean> {
    const texts = 'package.select-people.modal.permission';
    const wantsToAsk = await this.alerts.confirm({
      header: `${texts}.title`,
      message: `${texts}.message`,
      no: 'button.no',
      yes: 'button.yes',
    });
    if (!wantsToAsk) return true;
    const { request, requestSuccess, requestError } = PermissionsActions;
    const answer = await this.ask(request({ email }), [requestSuccess, requestError]);
    return answer?.type === requestSuccess.type;
  }

  /** A dialog whose code can't be downloaded is told of, and the next tap tries again. */
  private once(work: () => Promise<void>): Promise<void> {
    return this.runAlone(() => work().catch(() => this.store.dispatch(showToast('loading.failed'))));
  }
}

/** The back end may write an address in another way than the customer. */
const isFor = ({ assignedUser }: SeatReservation, email?: string) =>
  !!email && assignedUser?.userEmail.toLowerCase() === email.toLowerCase();
