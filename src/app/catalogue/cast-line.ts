import type { Person } from '@app/core/records';

/** Joins the names with commas, or with a semicolon after somebody of the type OTHER. */
export function castLine(persons: readonly Person[] | null | undefined): string {
  return (persons ?? [])
    .map(({ name, type }) => name + (type === 'OTHER' ? '; ' : ', '))
    .join('')
    .slice(0, -2);
}
