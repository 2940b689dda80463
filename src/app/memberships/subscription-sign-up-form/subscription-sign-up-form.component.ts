/*
 * Builds a form from the field descriptions in a document type's parts and hands the entered
 * values to whoever uses it. `ngOnInit` parses the descriptions into `fields`, while `form` and
 * `model` stay the same objects for the component's whole life. `dismiss` has two ways out: an
 * embedded form emits the model, a modal closes with it. If the descriptions can't be parsed, an
 * alert is shown and a modal closes without a model.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { OnInit } from '@angular/core';
import { booleanAttribute, Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { FormlyFieldConfig } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertService } from '@app/core/overlays/alert.service';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { IdDocumentType } from '@app/core/records';
import { createUuid } from '@app/core/records';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { TitleComponent } from '@app/shared/components/title/title.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { parseFields } from '@app/shared/forms/dynamic-forms/parse-fields';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';

/** Asks for the data that prove somebody's right to a membership. A modal closes with the `model`. */
@Component({
  selector: 'qz-subscription-sign-up-form',
  imports: [
    BackButtonComponent,
    DynamicFormsModule,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    NgTemplateOutlet,
    SubmitAtTouchDirective,
    TitleComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './subscription-sign-up-form.component.html',
})
export class SubscriptionSignUpFormComponent implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly modalController = inject(ModalController);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly documentType = input.required<IdDocumentType>();
  readonly embedded = input(false, { transform: booleanAttribute });
  /** The page is handing in what an embedded form has given it. */
  readonly isSending = input(false);
  readonly qzSend = output<Record<string, unknown>>();

  /**
   * Differs for each instance, so that two of these forms in one document don't clash.
   */
  protected readonly ID = `subscription-sign-up-form-${createUuid()}`;
  protected readonly form = new FormGroup({});
  protected readonly model: Record<string, unknown> = {};
  /** Absent when they can't be read. */
  protected readonly fields = signal<FormlyFieldConfig[] | undefined>(undefined);
  /**
   * Set only on the modal's way out. An embedded form can emit again whenever `isSending` is
   * false.
   */
  private isClosed = false;

  ngOnInit(): void {
    // A required input can't be read before it is set, hence not in the constructor. A document
    // without parts gives an empty list of fields, not an undefined one. A later change of
    // `documentType` isn't picked up.
    const { documentParts = [] } = this.documentType();
    try {
      // If one part throws, `fields` stays undefined for all of them, as it is set only after the
      // last has been parsed.
      const fields = documentParts.flatMap(({ formFieldConfig = '' }) => parseFields(formFieldConfig));
      // Formly takes a dot in a text for a path, but each part's value is looked up by its whole key.
      this.fields.set(fields.map((field) => ({ ...field, key: [field.key || []].flat() })));
    } catch {
      void this.showErrorAlert();
    }
  }

  @validateForm()
  protected dismiss(model: Record<string, unknown>): void {
    // Keeps a second submit from closing the modal twice, or from emitting while the page is still
    // sending.
    if (this.isClosed || this.isSending()) return;
    if (this.embedded()) {
      this.qzSend.emit(model);
    } else {
      this.isClosed = true;
      void this.modalController.dismiss({ model });
    }
  }

  private async showErrorAlert(): Promise<void> {
    // Outside a modal, `closest` finds nothing and nothing is closed.
    await this.alerts.show({ subHeader: 'subscription.signup.form.jsonerror', buttons: ['Ok'] });
    // The controller would not find a modal that is still opening.
    if (!this.embedded()) await this.element.nativeElement.closest('ion-modal')?.dismiss();
  }
}
