import { Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { AlertService } from '@app/core/overlays/alert.service';
import type { PerformanceId, SpecialCodeValidation } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { SubmitAtTouchDirective } from '@app/shared/forms/submit-at-touch.directive';
import { SpecialCodeProvider } from '../special-code.provider';

/** Invite codes, such as "REF-abc123". Phones add a blank when they paste one. */
const INVITATION = /^\s*ref-/i;

/** The field for codes. An invite code earns its credit here; what any other code is good for is passed on. */
@Component({
  selector: 'qz-special-code-input',
  imports: [
    FormInputComponent,
    IonButton,
    IonSpinner,
    ReactiveFormsModule,
    SubmitAtTouchDirective,
    TranslatePipe,
  ],
  templateUrl: './special-code-input.component.html',
  styles: `
    :host {
      display: block;
      padding-inline: var(--qz-platform-spacing);
    }
  `,
})
export class SpecialCodeInputComponent {
  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly specialCodeProvider = inject(SpecialCodeProvider);

  readonly performanceId = input<PerformanceId | null>();
  readonly qzValidationResponse = output<SpecialCodeValidation>();
  /** An invite code has earned a credit, and the list of credits is being fetched. */
  readonly qzInvitationFollowed = output();

  /** Nobody needs a code to buy something, so an empty field is no mistake until the button is pressed. */
  protected readonly form = new FormGroup({ specialCode: new FormControl('', { nonNullable: true }) });
  readonly showLoading = signal(false);
  private isAsking = false;
  private emptiedAt = 0;

  /** A code that could not be redeemed after all need not be typed again. */
  giveBack(specialCode: string): void {
    if (!this.form.getRawValue().specialCode) this.form.setValue({ specialCode });
  }

  protected validateCode(): void {
    if (this.isAsking || this.showLoading()) return;
    const { specialCode } = this.form.getRawValue();
    if (!specialCode) {
      // The second tap may find the field emptied by the first.
      if (Date.now() - this.emptiedAt > DOUBLE_TAP_MS) this.askForCode();
      return;
    }
    this.showLoading.set(true);
    if (INVITATION.test(specialCode)) this.followInvitation(specialCode);
    else this.validateSpecialCode(specialCode);
  }

  private askForCode(): void {
    this.isAsking = true;
    void this.alerts
      .ask({ subHeader: 'specialcode.popup.entercode', buttons: ['OK'] })
      .finally(() => (this.isAsking = false));
  }

  private followInvitation(code: string): void {
    this.specialCodeProvider
      .redeemInvitation$(code.replace(INVITATION, '').trim())
      .pipe(finalize(() => this.showLoading.set(false)))
      .subscribe(() => {
        if (this.destroyRef.destroyed) return;
        this.clear(code);
        this.qzInvitationFollowed.emit();
      });
  }

  private validateSpecialCode(code: string): void {
    this.specialCodeProvider
      .validateCode$(code, this.performanceId())
      .pipe(
        finalize(() => this.showLoading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((validation) => {
        this.clear(code);
        this.qzValidationResponse.emit(validation);
      });
  }

  /** Leaves alone what the user has typed meanwhile. */
  private clear(code: string): void {
    if (this.form.getRawValue().specialCode !== code) return;
    this.form.reset();
    this.emptiedAt = Date.now();
  }
}
