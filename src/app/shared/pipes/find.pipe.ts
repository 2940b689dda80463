/*
 * Finds the first entry whose field strictly equals the value; a null value does not match a field
 * that is undefined.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

@Pipe({ name: 'find' })
export class FindPipe implements PipeTransform {
  transform<T, Field extends keyof T>(
    list: Collection<T> | null | undefined,
    field: Field,
    value: T[Field] | null | undefined,
  ): T | undefined {
    return valuesOf(list).find((item) => item[field] === value);
  }
}
