import { isVisible } from '@app/core/device/is-visible';

/** What the "next" key of a phone's keyboard promises; an iPhone would send the form instead. */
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
