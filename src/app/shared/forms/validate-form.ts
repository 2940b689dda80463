import type { AbstractControl } from '@angular/forms';
import { FormArray, FormGroup } from '@angular/forms';

/** Leaves time to read the errors before the keyboard covers them. */
const FOCUS_DELAY_MS = 1500;

/**
 * Lets a component's submit method run only while the form in the given field is valid. Otherwise the form shows its
 * errors and the cursor goes to the first of them. The guarded method returns nothing, even if it is asynchronous.
 */
export function validateForm(formField = 'form') {
  return <Component, Args extends unknown[], Result>(submit: (this: Component, ...args: Args) => Result) =>
    function (this: Component, ...args: Args): Result {
      const form = (this as Record<string, AbstractControl>)[formField];
      if (form.valid) {
        submit.apply(this, args);
      } else {
        form.markAllAsTouched();
        revalidate(form);
        const { activeElement } = document;
        setTimeout(() => {
          if (!hasMovedOn(activeElement)) focusFirstInvalidField();
        }, FOCUS_DELAY_MS);
      }
      return undefined as Result;
    };
}

function revalidate(control: AbstractControl): void {
  if (control instanceof FormGroup || control instanceof FormArray) {
    Object.values(control.controls as Record<string, AbstractControl>).forEach(revalidate);
  } else {
    control.updateValueAndValidity();
  }
}

/** Whoever already writes in another field is not interrupted. */
function hasMovedOn(from: Element | null): boolean {
  const { activeElement } = document;
  return activeElement !== from && !!activeElement?.matches('input, textarea');
}

function focusFirstInvalidField(): void {
  (firstVisible('formly-form .ng-invalid') ?? firstVisible('form qz-form-input.ng-invalid'))?.focus();
}

/** Pages further down in the stack stay in the document, hidden, and so does the page behind an open modal. */
function firstVisible(invalidField: string): HTMLElement | undefined {
  const fields = document.querySelectorAll<HTMLElement>(`${invalidField} :is(input, textarea)`);
  return [...fields].find((field) => field.checkVisibility() && !field.closest('[aria-hidden="true"]'));
}
