import type { AbstractControl, ValidatorFn } from '@angular/forms';
import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import { passwordValidators } from '@app/shared/forms/validators';

/** What every password that a customer chooses must satisfy, unless the edition has rules of its own. */
const DEFAULT_RULES = {
  minLength: 8,
  lowercaseCharacterRule: 1,
  uppercaseCharacterRule: 1,
  digitCharacterRule: 1,
};

export function passwordRules({ APP_CONFIG: { pages } }: SaleschannelConfig): ValidatorFn[] {
  return passwordValidators(pages.loginPage?.validators ?? DEFAULT_RULES);
}

/** An empty password breaks none of the rules: the field's own "required" error covers it. */
export function breaksPasswordRules({ errors }: AbstractControl): boolean {
  return Object.keys(errors ?? {}).some((name) => name !== 'required');
}
