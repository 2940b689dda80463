import type { OnInit } from '@angular/core';
import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlContainer, FormGroupDirective, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith } from 'rxjs';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { breaksPasswordRules } from '../password-rules';

let instances = 0;

/**
 * The fields for a password that customers choose. They belong to the controls `password` and `confirmPassword` of the
 * form around them, which also checks that both are the same.
 */
@Component({
  selector: 'qz-new-password',
  imports: [FormInputComponent, ReactiveFormsModule, TranslatePipe],
  templateUrl: './new-password.component.html',
  styleUrl: './new-password.component.css',
  viewProviders: [{ provide: ControlContainer, useExisting: FormGroupDirective }],
})
export class NewPasswordComponent implements OnInit {
  private readonly formGroup = inject(FormGroupDirective);
  private readonly destroyRef = inject(DestroyRef);

  readonly label = input.required<string>();
  /** What the keyboard offers in the second field. */
  readonly enterkeyhint = input<'next' | 'go'>('go');

  protected readonly guidelinesId = `new-password-guidelines-${instances++}`;
  protected readonly isWeak = signal(false);
  protected readonly differs = signal(false);

  ngOnInit(): void {
    const { form } = this.formGroup;
    form.valueChanges.pipe(startWith(undefined), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.isWeak.set(breaksPasswordRules(form.controls['password']));
      this.differs.set(form.hasError('notSame'));
    });
  }
}
