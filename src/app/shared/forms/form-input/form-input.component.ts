/*
 * Joins a single-line input, textarea or select to Angular forms, as value accessor and validator
 * at once. Values written by the form land in the value signal; the user's input goes through
 * changeValue back to the form. The validator role reports no errors but delivers the control,
 * whose events refresh a signal from which the touched, valid, required and error states are
 * computed. Errors are listed only once a field is touched and doesn't have the focus.
 */
import type { OnDestroy } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  forwardRef,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import type { AbstractControl, ControlValueAccessor, Validator } from '@angular/forms';
import { NG_VALIDATORS, NG_VALUE_ACCESSOR, RequiredValidator, Validators } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { eye, eyeOff } from 'ionicons/icons';
import type { Subscription } from 'rxjs';
import { RUNTIME } from '@app/core/platform/runtime';
import { FieldNamesDirective } from '../field-names.directive';
import { focusNextField } from '../focus-next-field';

/**
 * Shared by all instances, so that two fields never get the same id: the first is
 * form-input-errors-0, the next form-input-errors-1.
 */
let instances = 0;

/** The text field of the hand-written forms, with its label and its errors. */
@Component({
  selector: 'qz-form-input',
  imports: [
    FieldNamesDirective,
    IonButton,
    IonIcon,
    IonInput,
    IonSelect,
    IonSelectOption,
    IonTextarea,
    TranslatePipe,
  ],
  templateUrl: './form-input.component.html',
  styleUrls: ['../field-frame.css', '../field-control.css'],
  styles: `
    /* What can't be changed can still be read. */
    :host .input-disabled {
      opacity: 0.6;
    }
  `,
  // The controls inside look up their style in the elements around them.
  host: { '[attr.mode]': 'mode()' },
  providers: [
    { provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => FormInputComponent), multi: true },
    { provide: NG_VALIDATORS, useExisting: forwardRef(() => FormInputComponent), multi: true },
  ],
})
export class FormInputComponent implements ControlValueAccessor, Validator, OnDestroy {
  private readonly platform = inject(RUNTIME).platform;
  /**
   * Finds "required" only on this very element. Without that attribute it is null, and the
   * control's own validators alone decide.
   */
  private readonly requiredAttribute = inject(RequiredValidator, { self: true, optional: true });

  /** "textarea", "select", or the type of a single-line input. */
  readonly type = input<'textarea' | 'select' | IonInput['type']>('text');
  readonly name = input('');
  /** The translated label; for a select the prefix of its translation keys. */
  readonly label = input('');
  readonly placeholder = input('');
  readonly clearInput = input(true);
  readonly clearOnEdit = input(false);
  readonly autocomplete = input<IonInput['autocomplete']>('off');
  /** What the phone's enter key says. With "next" it leads to the next field, else it sends the form. */
  readonly enterkeyhint = input<IonInput['enterkeyhint']>();
  readonly autocorrect = input<'on' | 'off'>('off');
  readonly autocapitalize = input('off');
  readonly spellcheck = input(false);
  readonly mode = input<'ios' | 'md'>();
  readonly rows = input<number>();
  readonly labelPlacement = input<IonInput['labelPlacement']>('stacked');
  readonly selectOptions = input<readonly string[]>([]);
  readonly showValidationHighlights = input(true);
  readonly showErrors = input(true);
  readonly ariaDescribedby = input<string>();

  protected readonly value = signal('');
  protected readonly showPassword = signal(false);
  protected readonly isDisabled = signal(false);
  protected readonly hasFocus = signal(false);

  /** Set anew whenever the form control changes, because Angular keeps its state in plain fields, not signals. */
  private readonly control = signal<AbstractControl | undefined>(undefined, { equal: () => false });
  private controlEvents?: Subscription;

  protected readonly isTouched = computed(() => !!this.control()?.touched);
  /**
   * Before the first validate() there is no control, and undefined is not null, so the field
   * counts as invalid. A disabled control has null errors and counts as valid.
   */
  protected readonly isValid = computed(() => this.control()?.errors === null);
  /**
   * hasValidator compares by reference, so a custom rule that merely returns a "required" error
   * doesn't count.
   */
  protected readonly required = computed(
    () =>
      !!this.control()?.hasValidator(Validators.required) ||
      booleanAttribute(this.requiredAttribute?.required),
  );
  /**
   * An empty required email gives ['required'] and "anna" gives ['email'], but only after the
   * focus has left.
   */
  protected readonly errors = computed(() =>
    this.isTouched() && !this.hasFocus() ? Object.keys(this.control()?.errors ?? {}) : [],
  );

  protected readonly isPassword = computed(() => this.type() === 'password');
  protected readonly inputType = computed(() =>
    this.isPassword() && this.showPassword() ? 'text' : (this.type() as IonInput['type']),
  );
  protected readonly labelText = computed(() =>
    this.label() ? this.label() + this.requiredMark() : undefined,
  );
  protected readonly requiredMark = computed(() => (this.required() ? ' *' : ''));
  protected readonly containerClasses = computed(() => ({
    'md-input-container': this.mode() === 'md' || this.platform === 'android',
    'ios-input-container': this.mode() === 'ios' || this.platform === 'ios',
    touched: this.isTouched(),
    untouched: !this.isTouched(),
    valid: this.showValidationHighlights() && this.isValid(),
    invalid: this.showValidationHighlights() && !this.isValid(),
    'has-focus': this.hasFocus(),
  }));

  protected readonly errorsId = `form-input-errors-${instances++}`;
  protected readonly describedBy = computed(() => `${this.ariaDescribedby() ?? ''} ${this.errorsId}`.trim());

  private reportValue: (value: string) => void = () => undefined;
  private reportTouch: () => void = () => undefined;

  constructor() {
    addIcons({ eye, eyeOff });
  }

  ngOnDestroy(): void {
    // The control belongs to the page's form and may outlive this field.
    this.controlEvents?.unsubscribe();
  }

  writeValue(value: string | null): void {
    // A reset without a value writes null, which is shown as empty text. Only the signal is set:
    // reporting back would tell the form of its own change.
    this.value.set(value ?? '');
  }

  registerOnChange(reportValue: (value: string) => void): void {
    this.reportValue = reportValue;
  }

  registerOnTouched(reportTouch: () => void): void {
    this.reportTouch = reportTouch;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  /** Finds no errors of its own: this is how a value accessor gets hold of its control. */
  validate(control: AbstractControl): null {
    // Angular passes the control at every validation, so a subscription is made only when it is a
    // different one, after the old is dropped. The untracked read keeps a surrounding computed
    // signal or effect from depending on the control.
    if (control !== untracked(this.control)) {
      this.controlEvents?.unsubscribe();
      this.controlEvents = control.events.subscribe(() => this.control.set(control));
    }
    // Also covers updates with emitEvent set to false, which publish no event. Angular stores the
    // errors only after this method returns, so the computed signals must read them later, not
    // here.
    this.control.set(control);
    return null;
  }

  protected changeValue(value: string | null | undefined): void {
    this.value.set(value ?? '');
    this.reportValue(this.value());
  }

  /**
   * Touch is reported on entering rather than leaving, so the errors are ready to show the moment
   * the focus goes.
   */
  protected enter(): void {
    this.hasFocus.set(true);
    this.reportTouch();
  }

  protected followEnterKey(event: Event): void {
    // If no field follows, focusNextField leaves the key alone, and Enter can still submit the
    // form.
    if (this.enterkeyhint() === 'next') focusNextField(event);
  }
}
