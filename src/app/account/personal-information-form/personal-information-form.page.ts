/*
 * Shows the fields that a booking asks for and saves the answers in one of two ways, depending on
 * `perTicket`. For the customer, the fields are filled from the signed-in user, and the answer
 * goes through the store as a profile update. For a ticket, the saved contacts are loaded first,
 * one is matched or chosen, and the result is sent through the contact service. `values` stays
 * undefined until the fields are filled, and `save` does nothing before that. Both ways end in
 * `dismiss`, which closes the modal once at most.
 */
import type { OnInit } from '@angular/core';
import { Component, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, defaultIfEmpty, finalize, lastValueFrom, of } from 'rxjs';
import { apiErrorOf, ErrorProvider } from '@app/core/errors/error.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import { RUNTIME } from '@app/core/platform/runtime';
import type { Contact, ContactForm, PerformanceId, SeatReservation, User } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';
import { CapitalizePipe } from '@app/shared/pipes/capitalize.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import type { ContactValues } from '../contact-values';
import { fillContactForm } from '../contact-values';
import { ContactService } from '../contact.service';
import type { CustomerFormResult } from '../customer-form';
import { knownCustomerValues, readCustomerFields } from '../customer-values';
import { injectPersonChooser, nameOf } from '../person-chooser';

/**
 * A contact from the back end's list, where the `id` is certain. A contact being typed may still
 * lack one, which is how `saveContact` recognises a new one.
 */
type SavedContact = Contact & { id: number };

/**
 * The modal in which customers tell what a booking asks for: about themselves, which goes into their profile, or about
 * whoever comes with one of the tickets.
 */
@Component({
  selector: 'qz-personal-information-form-page',
  imports: [
    CapitalizePipe,
    DynamicFormsModule,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    SafeHtmlPipe,
    SubmitAtTouchDirective,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './personal-information-form.page.html',
  styles: `
    /* So that the last fields can be scrolled above the keyboard. */
    .keyboard-space {
      height: 40vh;
    }
  `,
})
export class PersonalInformationFormPage implements OnInit {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly destroyRef = inject(DestroyRef);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly whileLoading = injectWhileLoading();
  private readonly modalController = inject(ModalController);
  private readonly contactService = inject(ContactService);
  private readonly choosePerson = injectPersonChooser();
  private readonly runtime = inject(RUNTIME);
  private readonly customer = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly contactForm = input.required<ContactForm>();
  /** Given when the form is about a ticket. */
  readonly performanceId = input<PerformanceId>();
  /**
   * The ticket being edited; its `externalId` tells it apart from the others in
   * `seatReservations`.
   */
  readonly seatReservation = input<SeatReservation>();
  /**
   * The tickets whose holders are not to be offered again. With the empty default, every saved
   * contact counts as free.
   */
  readonly seatReservations = input<Iterable<SeatReservation>>([]);
  /**
   * The ticket's holder, if a known user. Nobody is then asked to choose a person, and the saved
   * contact gets this user's `id` as its `userId`.
   */
  readonly user = input<User>();

  protected readonly form = new FormGroup({});
  /** Without readable fields the modal can only be closed. */
  protected readonly values = signal<ContactValues | undefined>(undefined);
  /**
   * Covers contacts only; the store keeps the corresponding flag for the profile.
   */
  private readonly isSavingContact = signal(false);
  private readonly isUpdatingProfile = this.store.selectSignal(UserSelectors.updatingProfile);
  /** A second tap finds the form still there, and must neither save again nor close what lies below. */
  private readonly isClosing = signal(false);
  protected readonly isSaving = () => this.isSavingContact() || this.isUpdatingProfile() || this.isClosing();
  protected readonly leavesRoomForKeyboard = this.runtime.isNative && this.runtime.platform === 'android';

  /**
   * The inputs can't be read any earlier than this. For a ticket the form appears only later, once
   * the contacts have been loaded and the choice is made.
   */
  ngOnInit(): void {
    const fields = readCustomerFields(this.contactForm().form);
    if (!fields) return;
    if (this.contactForm().perTicket) void this.fillForTicket(fields);
    else this.values.set({ fields, model: { ...knownCustomerValues(fields, this.customer()) } });
  }

  /**
   * The method checks none of the fields itself and leaves that to the decorator.
   */
  @validateForm()
  protected save(): void {
    const { model } = this.values() ?? {};
    if (!model || this.isSaving()) return;
    if (this.contactForm().perTicket) this.saveContact(model);
    else void this.updateProfile(model);
  }

  /**
   * The first call wins: `isClosing` is never reset, so later calls are ignored. Whatever `result`
   * leaves out is false, so `{ refuse: true }` becomes `{ canContinue: false, refuse: true }`.
   */
  protected dismiss(result: Partial<CustomerFormResult> = {}): void {
    if (this.isClosing()) return;
    this.isClosing.set(true);
    void this.modalController.dismiss({ canContinue: false, refuse: false, ...result });
  }

  /** Fills in the saved contact of the ticket's holder, or one that the customer chooses. */
  private async fillForTicket(fields: ContactValues['fields']): Promise<void> {
    const contacts = await this.loadContacts();
    const user = this.user();
    // Without the check for undefined, a user without an `id` would match the first contact that
    // has no `userId`.
    const contact = user
      ? contacts.find(({ userId }) => userId !== undefined && userId === user.id)
      : await this.chooseContact(contacts.filter((each) => this.isFree(each)));
    // Without a contact, because none matched or the customer wants a new one, the form is filled
    // from the user alone, if there is one.
    this.values.set(fillContactForm(fields, { user, contact }));
  }

  /** None after a failure, as everything can still be typed. */
  private async loadContacts(): Promise<SavedContact[]> {
    // If the page is destroyed while loading, the stream completes without a value, and
    // `lastValueFrom` would reject. `defaultIfEmpty` therefore has to come after
    // `takeUntilDestroyed`.
    const contacts$ = this.contactService.getContacts$().pipe(
      catchError(() => of([])),
      takeUntilDestroyed(this.destroyRef),
      defaultIfEmpty([]),
    );
    return (await this.whileLoading(lastValueFrom(contacts$))) as SavedContact[];
  }

  /** Every ticket has a contact of its own. */
  private isFree({ id, userId }: SavedContact): boolean {
    // A member is taken as soon as any ticket is assigned to them, this one included. A contact is
    // taken only by another ticket: with contact 3 on ticket a, it is still offered while a is
    // edited, but not while b is.
    const ownId = this.seatReservation()?.externalId;
    return ![...this.seatReservations()].some(
      ({ externalId, assignedUser, contact }) =>
        (userId !== undefined && assignedUser?.user?.id === userId) ||
        (externalId !== ownId && contact?.id === id),
    );
  }

  private async chooseContact(contacts: SavedContact[]): Promise<SavedContact | undefined> {
    // The page may have been closed while the contacts were loading, and no alert should then open
    // over whatever is shown now.
    if (!contacts.length || this.destroyRef.destroyed) return undefined;
    // The ids become strings for the alert's radio buttons, so they are compared as strings below
    // and turned back into numbers for a deletion.
    const people = contacts.map((contact) => ({ value: String(contact.id), label: nameOf(contact) }));
    const choice = await this.choosePerson(people, (id) => this.removeContact(id));
    // `isNew` is checked first, because a person may still be marked when the customer asks for a
    // new one. Turning away or marking nobody also gives undefined, as no id equals it.
    return choice?.isNew ? undefined : contacts.find(({ id }) => String(id) === choice?.value);
  }

  /** Says whether the contact is gone. */
  private async removeContact(id: string | undefined): Promise<boolean> {
    // The chooser stays open during all this, so the customer is told by a toast.
    const tell = (text: string) =>
      this.store.dispatch(showToast(`cart-configuration.user.popup.${text}`, { duration: 4000 }));
    if (!id) {
      tell('notSelected');
      return false;
    }
    try {
      // The service decides whether a failed request still counts as a deletion; only a rejection
      // here means that the contact remains.
      await lastValueFrom(this.contactService.delete$(Number(id)));
    } catch {
      tell('notRemovable');
      return false;
    }
    const performanceId = this.performanceId() ?? '';
    this.store.dispatch(
      PerformanceReservationActions.removeContact({ performanceId, contactId: Number(id) }),
    );
    // Makes the chooser take the person off its list.
    return true;
  }

  private saveContact(model: Contact): void {
    // Without a user, `userId` isn't set here, and one that the model already has is kept.
    const contact = { ...model, ...(this.user() && { userId: this.user()?.id }) };
    this.isSavingContact.set(true);
    // A contact that came from the list has an `id` and is changed, as with `{ id: 3, firstname:
    // 'Jo' }`. One typed from scratch has none and is created.
    (contact.id
      ? this.contactService.updateContact$(contact.id, contact)
      : this.contactService.create$(contact)
    )
      .pipe(
        finalize(() => this.isSavingContact.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        // Runs before `finalize` resets `isSavingContact`. By then `isClosing` is set, so there is
        // no gap in which a second tap could save again.
        next: (saved) => this.dismiss({ model: saved }),
        // The modal stays open with what has been typed, and `finalize` makes saving possible
        // again.
        error: (error: unknown) => {
          // What a back end names there are fields, and no codes with texts.
          const answer = { ...apiErrorOf(error), attachedObject: undefined };
          void this.errorProvider.presentErrorAlert({ error: answer }, ErrorContext.CART);
        },
      });
  }

  /** `ProfileEffects` shows an alert on a failure; the form then stays as it is. */
  private async updateProfile(model: Partial<User>): Promise<void> {
    const { updateProfile, updateProfileSuccess, updateProfileError } = ProfileActions;
    // The email comes last, so the account's own address replaces any that the form contains.
    const user = { ...model, email: this.customer()?.email };
    // The rest is sent as the form shows it: an organiser asks for it because the profile may lack it.
    const change = updateProfile({ user, unchanged: ['email'] });
    // Waits for whichever of the two answers comes first. Meanwhile `isUpdatingProfile` keeps a
    // second tap from sending the change again.
    const answer = await this.ask(change, [updateProfileSuccess, updateProfileError]);
    // Here the result carries `canContinue: true`, whereas a saved contact is returned as `model`
    // with `canContinue` left false.
    if (answer?.type === updateProfileSuccess.type) this.dismiss({ canContinue: true });
  }
}
