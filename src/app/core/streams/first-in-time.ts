import type { DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { EMPTY, firstValueFrom, timeout } from 'rxjs';

/** Waits for the first value. Undefined when it takes too long, or when the owner is destroyed before. */
export const firstInTime = <T>(
  source$: Observable<T>,
  { owner, limit }: { owner: DestroyRef; limit: number },
): Promise<T | undefined> =>
  firstValueFrom(source$.pipe(timeout({ first: limit, with: () => EMPTY }), takeUntilDestroyed(owner)), {
    defaultValue: undefined,
  });
