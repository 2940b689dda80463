/*
 * Finds the first entry with the given id. The comparison is strict, so '7' does not find 7.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

@Pipe({ name: 'findById' })
export class FindByIdPipe implements PipeTransform {
  transform<T extends { id?: unknown }>(
    list: Collection<T> | null | undefined,
    id: T['id'] | null,
  ): T | undefined {
    return valuesOf(list).find((item) => item.id === id);
  }
}
