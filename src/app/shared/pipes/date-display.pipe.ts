/*
 * Formats a date for a template in the given zone and format; a missing or empty date gives ''
 * without reaching the formatter.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { displayDateInZone } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';

@Pipe({ name: 'dateDisplay' })
export class DateDisplayPipe implements PipeTransform {
  transform(date: string | DateTime | null | undefined, timeZoneId?: string, format?: string): string {
    return date ? displayDateInZone({ date, timeZoneId, format }) : '';
  }
}
