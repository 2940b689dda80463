import type { AbstractControl } from '@angular/forms';
import { FormArray, FormGroup } from '@angular/forms';
import { isVisible } from '@app/core/device/is-visible';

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
        focusInvalidFieldLater('formly-form', 'form qz-form-input');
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

/** Moves the cursor into the first invalid field, looking first in or at the elements that are named first. */
export function focusInvalidField(...selectors: string[]): void {
  const field = selectors.map(firstInvalid).find(Boolean);
  // What takes the focus of an ion-select lies in its shadow.
  (field?.shadowRoot?.querySelector('button') ?? field)?.focus();
}

/** The cursor stays where it is when the user is already typing in another field. */
export function focusInvalidFieldLater(...selectors: string[]): void {
  const { activeElement } = document;
  setTimeout(() => {
    if (!hasMovedOn(activeElement)) focusInvalidField(...selectors);
  }, FOCUS_DELAY_MS);
}

function hasMovedOn(from: Element | null): boolean {
  const { activeElement } = document;
  return activeElement !== from && !!activeElement?.matches('input, textarea');
}

/** Text fields, and Ionic's selects, boxes, switches and radio buttons. */
const FOCUSABLE = ':is(input, textarea, ion-select, [tabindex="0"])';

/** Looks only at what is on show: Ionic keeps covered pages in the document, and the page behind an open modal. */
function firstInvalid(selector: string): HTMLElement | undefined {
  const invalid = `:is(${selector}.ng-invalid, ${selector} .ng-invalid)`;
  const fields = document.querySelectorAll<HTMLElement>(`${invalid}${FOCUSABLE}, ${invalid} ${FOCUSABLE}`);
  return [...fields].find((field) => isVisible(field) && !field.closest('[aria-hidden="true"]'));
}
