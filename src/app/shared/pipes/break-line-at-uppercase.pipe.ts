import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/** Breaks "LastMinute" into two lines, so that a label fits under its day in the calendar. */
@Pipe({ name: 'breakLineAtUppercase' })
export class BreakLineAtUppercasePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '').replace(/(?!^)(?=[A-Z][a-z])/g, '\n');
  }
}
