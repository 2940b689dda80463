import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';

/**
 * Ionic ignores Enter everywhere in an alert that has boxes to tick. On its buttons the key must not get that far. Works as
 * long as the caller lives.
 */
export function allowEnterInAlerts(): void {
  fromEvent<KeyboardEvent>(document.body, 'keydown')
    .pipe(
      filter(({ key, target }) => key === 'Enter' && !!(target as Element).closest('.alert-button-group')),
      takeUntilDestroyed(),
    )
    .subscribe((event) => event.stopPropagation());
}
