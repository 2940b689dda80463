import type { Person } from '@app/core/records';

/** A semicolon closes what belongs to somebody of the type OTHER. */
export function castLine(persons: readonly Person[] | null | undefined): string {
  return (persons ?? [])
    .map(({ name, type }) => name + (type === 'OTHER' ? '; ' : ', '))
    .join('')
    .slice(0, -2);
}
