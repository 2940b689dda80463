/*
 * Collects a support request and hands it to the store as an action. The fields start from the
 * signed-in user and the prefill; on sending, their values are joined by custom fields about the
 * app and the device. With attachments the action asks for an upload first, otherwise the ticket
 * goes out directly. The component makes no request itself: it learns of a failure from the action
 * stream, and only that makes the form ready to send again.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, ElementRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ModalController } from '@app/core/overlays/modal-controller';
import { DevicePort } from '@app/core/platform/device.port';
import type { SupportFormPrefill, SupportTicket, SupportTicketData } from '@app/core/records';
import { createUuid, ZendeskSupportFormType } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { FileInputComponent } from '@app/shared/forms/file-input/file-input.component';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { validateForm } from '@app/shared/forms/validate-form';
import { IncludesPipe } from '@app/shared/pipes/includes.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectRead } from '@app/store/inject-read';
import { ZendeskActions } from '@app/store/user/zendesk.actions';

type FieldName = 'name' | 'email' | 'subject' | 'description' | 'attachments';

/** A request to the support desk. Shown as a modal, which closes with `{ success: true }` once the request is out. */
@Component({
  selector: 'qz-zendesk-support-form',
  imports: [
    DynamicHeaderDirective,
    FileInputComponent,
    FormInputComponent,
    IncludesPipe,
    IonButton,
    IonContent,
    IonHeader,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './zendesk-support-form.component.html',
  styles: `
    fieldset {
      margin: 16px 0 24px;
      padding: 0;
      border: 0;
    }

    legend {
      padding: 0 0 8px;
    }

    ion-button[type='submit'] {
      margin-inline: 0;
    }
  `,
})
export class ZendeskSupportFormComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly modalController = inject(ModalController);
  private readonly device = inject(DevicePort);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly formBuilder = inject(NonNullableFormBuilder);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly prefill = input<SupportFormPrefill>();
  /** A hidden field is sent all the same, with the value it begins with. */
  readonly hiddenFields = input<FieldName[]>([]);
  readonly supportFormType = input<ZendeskSupportFormType>(ZendeskSupportFormType.GeneralRequest);

  /**
   * Differs for each instance, so two forms in the document at once don't share an id.
   */
  protected readonly ID = `zendesk-support-form-${createUuid()}`;
  /**
   * Ends in a dot, ready for the last part of a translation key: "report-rating" gives
   * "support-form.report-rating.".
   */
  protected readonly texts = computed(() => `support-form.${this.supportFormType()}.`);

  /**
   * The validators count for hidden fields too. Whoever hides a field has to make sure that the
   * prefill or the user gives it a valid value, or the form stays invalid without showing why.
   */
  protected readonly zendeskSupportForm = this.formBuilder.group({
    name: ['', Validators.required],
    email: ['', [Validators.required, Validators.email]],
    subject: ['', Validators.required],
    description: ['', Validators.required],
  });
  protected attachments: File[] = [];
  /** Stays true until the modal has closed. The form can be sent again only after a failure. */
  protected readonly isSending = signal(false);

  /**
   * Subscribes here because `takeUntilDestroyed` without an argument needs an injection context. A
   * failed upload doesn't arrive as this error; the request then goes out without the file.
   */
  constructor() {
    inject(Actions)
      .pipe(ofType(ZendeskActions.sendTicketError), takeUntilDestroyed())
      .subscribe(() => this.isSending.set(false));
  }

  /**
   * Inputs have no values yet in the constructor, so the fields are filled here. It happens once:
   * a later change of the user or the prefill doesn't overwrite what was typed.
   */
  ngOnInit(): void {
    const { authenticated, firstname, lastname, email = '' } = this.read(AuthSelectors.selectUser) ?? {};
    const prefill = this.prefill();
    this.zendeskSupportForm.setValue({
      // The desk refuses a request without a name.
      name: authenticated ? [firstname, lastname].join(' ').trim() || email : '',
      email,
      subject: prefill?.subject ?? '',
      description: prefill?.description ?? '',
    });
  }

  /**
   * Takes its values before the first `await`, so edits made while the device answers don't change
   * the request. It ends with the dispatch, not with the desk's answer, which is why `isSending`
   * stays set on return.
   */
  @validateForm('zendeskSupportForm')
  protected async sendTicket(): Promise<void> {
    if (this.isSending()) return;
    // Set before the `await` below. A second tap during that wait would otherwise get past the
    // check above and dispatch the ticket twice.
    this.isSending.set(true);
    const { name, email, subject, description } = this.zendeskSupportForm.getRawValue();
    // Keeps the list as it is now; a new choice of files during the wait replaces the property,
    // not this constant.
    const attachments = this.attachments;
    const ticket: SupportTicket = {
      supportFormType: this.supportFormType(),
      data: {
        request: {
          requester: { name, email },
          subject,
          comment: { body: description },
          custom_fields: await this.collectCustomFields(),
        },
      },
    };
    this.store.dispatch(
      attachments.length
        ? ZendeskActions.uploadAttachmentsAndCreateTicket({ ticket, attachments })
        : ZendeskActions.sendTicket(ticket),
    );
  }

  protected dismiss(): void {
    void this.modalController.dismiss();
  }

  /** What helps the desk to understand the request. */
  private async collectCustomFields(): Promise<SupportTicketData['request']['custom_fields']> {
    const { ZENDESK, VERSION, SALESCHANNEL } = this.saleschannelConfig();
    // An edition without a desk configuration has neither id, and the result is an empty list.
    const { ADDITIONAL_INFORMATION_TICKET_FIELD_ID, METADATA_TICKET_FIELD_ID } = ZENDESK ?? {};
    const additionalInformation = this.prefill()?.additionalInformation;

    const fields = [];
    // Needs both the text and the id of the field it belongs in; without either one, nothing is
    // added.
    if (additionalInformation && ADDITIONAL_INFORMATION_TICKET_FIELD_ID) {
      fields.push({ id: ADDITIONAL_INFORMATION_TICKET_FIELD_ID, value: additionalInformation });
    }
    if (METADATA_TICKET_FIELD_ID) {
      // If the device can't be read, version and sales channel are sent alone. Without the
      // `catch`, the rejection would stop `sendTicket` before its dispatch and leave `isSending`
      // true for good. Device values come last, so they win over a key of the same name.
      const metadata = {
        appVersion: VERSION,
        saleschannel: SALESCHANNEL,
        ...(await this.device.getInfo().catch(() => ({}))),
      };
      // The field takes one string, so the whole object is packed into it as JSON.
      fields.push({ id: METADATA_TICKET_FIELD_ID, value: JSON.stringify(metadata) });
    }
    return fields;
  }
}
