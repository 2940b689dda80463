import { FormControl, Validators } from '@angular/forms';
import type { Salutation } from '@app/core/records';

/** A form's controls for what `NameFieldsComponent` shows. The salutation stays empty in an edition without any. */
export const nameControls = (salutations: readonly Salutation[] = []) => ({
  salutation: new FormControl<Salutation | ''>('', {
    nonNullable: true,
    validators: salutations.length ? Validators.required : null,
  }),
  firstname: nameControl(),
  lastname: nameControl(),
});

const nameControl = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(2)] });
