import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/** Looks for a part in a text, or for an element in a list. */
@Pipe({ name: 'includes' })
export class IncludesPipe implements PipeTransform {
  transform<T>(input: { includes(part: T): boolean } | null | undefined, part: T): boolean {
    return input?.includes(part) ?? false;
  }
}
