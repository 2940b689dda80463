/*
 * Raises the first character of a string and keeps the rest; anything else becomes ''.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

@Pipe({ name: 'capitalize' })
export class CapitalizePipe implements PipeTransform {
  transform(value: unknown): string {
    return typeof value === 'string' ? value.charAt(0).toUpperCase() + value.slice(1) : '';
  }
}
