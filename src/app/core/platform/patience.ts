import { firstValueFrom, from, of, timeout } from 'rxjs';

/** The longest wait for another app or a plugin: an overlay that can't be closed may be up meanwhile. */
export const PATIENCE_MS = 15_000;

/** A call that doesn't answer in time has failed. */
export const inTime = <T>(call: Promise<T>, limit = PATIENCE_MS): Promise<T> =>
  firstValueFrom(from(call).pipe(timeout(limit)));

/** Another app may keep its user for long, or never say that they are back. That is no failure. */
export const untilBack = (visit: Promise<void>): Promise<void> =>
  firstValueFrom(from(visit).pipe(timeout({ each: PATIENCE_MS, with: () => of(undefined) })));
