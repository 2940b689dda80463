import type { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { Validators } from '@angular/forms';
import type { PasswordRules } from '@app/core/config/saleschannel-config';

const lowercaseCharacterRule = characterRule('lowercaseCharacterRule', /[a-z]/g);
const uppercaseCharacterRule = characterRule('uppercaseCharacterRule', /[A-Z]/g);
/** The full stop counts as a digit. */
const digitCharacterRule = characterRule('digitCharacterRule', /[0-9.]/g);
/** Letters with accents or umlauts are special characters too. */
const specialCharacterRule = characterRule('specialCharacterRule', /[^a-zA-Z0-9\s]/g);

const PASSWORD_VALIDATORS: Record<keyof PasswordRules, (count: number) => ValidatorFn> = {
  minLength: (count) => Validators.minLength(count),
  maxLength: (count) => Validators.maxLength(count),
  lowercaseCharacterRule,
  uppercaseCharacterRule,
  digitCharacterRule,
  specialCharacterRule,
};

export function passwordValidators(rules: PasswordRules): ValidatorFn[] {
  return (Object.keys(PASSWORD_VALIDATORS) as (keyof PasswordRules)[]).flatMap((name) => {
    const count = rules[name];
    return count ? [PASSWORD_VALIDATORS[name](count)] : [];
  });
}

/** Group validator for a repeated entry; it keeps quiet until both fields are filled. */
export function fieldsMatch(firstName: string, secondName: string): ValidatorFn {
  return (group) => {
    const first: unknown = group.get(firstName)?.value;
    const second: unknown = group.get(secondName)?.value;
    return first && second && first !== second ? { notSame: true } : null;
  };
}

/** Refuses blank texts. An absent value is left to the plain required check. */
export function requiredTrimmed({ value }: AbstractControl<string | number | null>): ValidationErrors | null {
  return value?.toString().trim() === '' ? { required: true } : null;
}

function characterRule(name: keyof PasswordRules, kind: RegExp): (required: number) => ValidatorFn {
  return (required) => (control: AbstractControl<string | null>) => {
    if (!control.value) {
      return null;
    }
    const actual = control.value.match(kind)?.length ?? 0;
    return actual < required ? { [name]: { required, actual } } : null;
  };
}
