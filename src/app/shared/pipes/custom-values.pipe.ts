import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Collection } from './values-of';
import { valuesOf } from './values-of';

/** The values of a list, a collection of the store or a plain record; a limit of 0 is none. */
@Pipe({ name: 'customValues' })
export class CustomValuesPipe implements PipeTransform {
  transform<T>(collection: Collection<T> | null | undefined, limit?: number): T[];
  transform<T extends object>(record: T | null | undefined, limit?: number): T[keyof T][];
  transform(input: object | null | undefined, limit = 0): unknown[] {
    const values: unknown[] = isCollection(input) ? valuesOf(input) : Object.values(input ?? {});
    return limit > 0 ? values.slice(0, limit) : values;
  }
}

function isCollection(input: object | null | undefined): input is Collection<unknown> {
  return typeof (input as Partial<Collection<unknown>> | null | undefined)?.values === 'function';
}
