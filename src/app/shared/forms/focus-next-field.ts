import { isVisible } from '@app/core/device/is-visible';

/** Moves the cursor to the next field, as a phone's "next" key promises. An iPhone would send the form instead. */
export function focusNextField(enter: Event): void {
  const field = enter.target as HTMLInputElement;
  const fields = [...(field.form?.elements ?? [])] as HTMLElement[];
  const next = fields
    .slice(fields.indexOf(field) + 1)
    .find((element) => element.matches('input:enabled, textarea:enabled') && isVisible(element));
  if (!next) return;
  enter.preventDefault();
  next.focus();
}
