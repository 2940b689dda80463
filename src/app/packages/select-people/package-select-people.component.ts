/*
 * Lets the user settle who or how many join a package, and keeps the reservation up to date while
 * approvals are pending. Changes go out through PackageReservationProvider; their results come
 * back as signals read from the store, which feed both the view and the polling. While a
 * reservation request is running, isReserving blocks further changes, so they go out one after the
 * other.
 */
import { Component, computed, effect, inject, input, linkedSignal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addOutline, removeOutline } from 'ionicons/icons';
import { AssignedUserComponent } from '@app/checkout/assigned-user/assigned-user.component';
import { hasOpenOverlay } from '@app/core/overlays/has-open-overlay';
import type { PackageId, Subscription, TicketAssignedPerson, User } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { filterNotNull } from '@app/core/streams';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectSelect } from '@app/store/inject-select';
import { showToast } from '@app/store/overlays/toast.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { PackageActions } from '@app/store/package/package.actions';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';
import { injectHasRoom } from '../inject-has-room';
import { PackageReservationProvider } from '../package-reservation.provider';
import { personCount } from '../person-count';
import { pollForApprovals } from './approval-polling';

/** The first step of booking a package: how many come along, or who. */
@Component({
  selector: 'qz-page-package-select-people',
  imports: [AssignedUserComponent, IonButton, IonIcon, IonSpinner, TitleComponent, TranslatePipe],
  templateUrl: './package-select-people.component.html',
  styleUrl: './package-select-people.component.css',
})
export class PackageSelectPeopleComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();
  private readonly reservationProvider = inject(PackageReservationProvider);
  private readonly hasRoom = injectHasRoom();
  /** What the organiser writes about a package is in German only. */
  protected readonly isGerman = inject(TranslateService).getCurrentLang() === 'de';

  protected readonly plain = toPlainText;

  readonly packageId = input.required<PackageId>();

  protected readonly package = this.select(() => PackageSelectors.selectPackage(this.packageId()));
  protected readonly reservation = this.select(() =>
    PackageReservationSelectors.selectPackageReservation(this.packageId()),
  );
  /**
   * Selected without a package id, unlike the reservation above, so it isn't tied to this package.
   */
  protected readonly isReserving = this.store.selectSignal(PackageReservationSelectors.isFetching);
  private readonly isPackageFetching = this.store.selectSignal(PackageSelectors.isFetching);
  protected readonly isFetching = computed(() => this.isReserving() || this.isPackageFetching());

  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly people = computed(() => this.reservation()?.ticketAssignedPersons ?? []);
  /**
   * False without a signed-in user or an email. Letter case is ignored in the comparison, so the
   * same address in other capitals isn't offered twice.
   */
  protected readonly canAddCurrentUser = computed(() => {
    const email = this.user()?.email?.toLowerCase();
    return !!email && !this.people().some(({ userEmail }) => userEmail.toLowerCase() === email);
  });
  /** The button that was tapped last shows that the number is on its way. */
  protected readonly tapped = linkedSignal<boolean, 'add' | 'remove' | undefined>({
    source: this.isReserving,
    // Carries the tapped button over when isReserving turns true and drops it when that turns
    // false: 'add' stays 'add' during the request and becomes undefined afterwards.
    computation: (isReserving, previous) => (isReserving ? previous?.value : undefined),
  });

  constructor() {
    addIcons({ addOutline, removeOutline });

    // toObservable and takeUntilDestroyed need an injection context, which the constructor
    // provides. Values are let through once a reservation exists. A tick on which the last
    // callback returns false is skipped without using up one of the ten questions.
    pollForApprovals(
      toObservable(this.reservation).pipe(filterNotNull()),
      () => this.fetchReservation(),
      // An answer would take away the seats that are being chosen in the modal above.
      () => !!this.package()?.namedTicketAssignments && !this.isReserving() && !hasOpenOverlay(),
    )
      .pipe(takeUntilDestroyed())
      .subscribe();

    // Reports the opening once: the effect waits until the package is in the store, dispatches,
    // then destroys itself, so later changes of the package don't report it again. untracked keeps
    // signals read during the dispatch from becoming dependencies. The callback can refer to
    // opened because effects run later, not while being created.
    const opened = effect(() => {
      const pkg = this.package();
      if (!pkg) return;
      untracked(() => this.store.dispatch(PackageActions.openedPackageSelectPeople({ pkg })));
      opened.destroy();
    });
  }

  protected addCurrentUser(): void {
    const email = this.user()?.email;
    // A tap during a running request is dropped, not queued.
    if (email && !this.isReserving()) this.reservationProvider.addUser(this.packageId(), email);
  }

  protected removeUser({ userEmail }: TicketAssignedPerson): void {
    if (!this.isReserving()) this.reservationProvider.removeUser(this.packageId(), userEmail);
  }

  /** Asks whether somebody has agreed, or become a member, meanwhile. */
  protected refresh(): void {
    // Shown before the request goes out, so it tells that the question was asked, not how it was
    // answered.
    this.store.dispatch(showToast('package.select-people.toast.refresh', { duration: 2000 }));
    this.fetchReservation();
  }

  protected signUpUser(person: { subscription: Subscription; user: User }): void {
    this.store.dispatch(SubscriptionActions.signUpUser(person));
  }

  protected updateNumberOfPeople(increment: boolean): void {
    const [pkg, reservation] = [this.package(), this.reservation()];
    if (!pkg || !reservation || this.isReserving()) return;
    // Only adding is checked against the room left. The count is the length of the list of named
    // people or, if that is missing or empty, numberOfPersons: three named people give 3, and an
    // empty list with numberOfPersons 2 gives 2.
    if (increment && !this.hasRoom(pkg, personCount(reservation))) return;
    // Marks the button before the request starts; the linked signal then keeps the mark until
    // isReserving falls back to false.
    this.tapped.set(increment ? 'add' : 'remove');
    this.reservationProvider.updateNumberOfPeople(this.packageId(), increment);
  }

  /**
   * Used by the polling and by refresh. Nothing is returned here: both learn of news only when the
   * reservation signal changes.
   */
  private fetchReservation(): void {
    this.reservationProvider.fetchReservation(this.packageId());
  }
}
