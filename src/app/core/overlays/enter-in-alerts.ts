import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';

/**
 * Lets the Enter key press the buttons of an alert that has boxes to tick, where Ionic ignores it. Works as long as the
 * caller lives.
 */
export function allowEnterInAlerts(): void {
  fromEvent<KeyboardEvent>(document.body, 'keydown')
    .pipe(
      filter(({ key, target }) => key === 'Enter' && !!(target as Element).closest('.alert-button-group')),
      takeUntilDestroyed(),
    )
    .subscribe((event) => event.stopPropagation());
}
