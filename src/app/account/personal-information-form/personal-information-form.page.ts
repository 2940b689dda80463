import type { OnInit } from '@angular/core';
import { Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, take } from 'rxjs';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { ContactForm, User } from '@app/core/records';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { validateForm } from '@app/shared/forms/validate-form';
import { CapitalizePipe } from '@app/shared/pipes/capitalize.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import type { CustomerFormResult } from '../customer-form';
import { knownCustomerValues, readCustomerFields } from '../customer-values';

/** The modal in which customers add to their profile what a booking asks for. */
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
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './personal-information-form.page.html',
})
export class PersonalInformationFormPage implements OnInit {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalController = inject(ModalController);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly contactForm = input.required<ContactForm>();

  protected readonly form = new FormGroup({});
  protected readonly isSaving = this.store.selectSignal(UserSelectors.updatingProfile);
  protected fields?: FormlyFieldConfig[];
  protected model: Partial<User> = {};

  ngOnInit(): void {
    // Without readable fields the modal can only be closed.
    this.fields = readCustomerFields(this.contactForm().form);
    if (this.fields) this.model = knownCustomerValues(this.fields, this.user());
  }

  /** `ProfileEffects` shows an alert on a failure; the form then stays as it is. */
  @validateForm()
  protected save(): void {
    if (this.isSaving()) return;
    this.actions$
      .pipe(
        ofType(ProfileActions.updateProfileSuccess, ProfileActions.updateProfileError),
        take(1),
        filter(({ type }) => type === ProfileActions.updateProfileSuccess.type),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.dismiss({ canContinue: true }));
    const user = { ...this.model, email: this.user()?.email };
    this.store.dispatch(ProfileActions.updateProfile({ user }));
  }

  protected dismiss(result: Partial<CustomerFormResult> = {}): void {
    void this.modalController.dismiss({ canContinue: false, refuse: false, ...result });
  }
}
