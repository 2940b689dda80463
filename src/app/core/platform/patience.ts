import { firstValueFrom, from, of, timeout } from 'rxjs';

/** The longest wait for another app or a plugin: an overlay that can't be closed may be up meanwhile. */
export const PATIENCE_MS = 15_000;

/** A call that doesn't answer in time has failed. */
export const inTime = <T>(call: Promise<T>, limit = PATIENCE_MS): Promise<T> =>
  firstValueFrom(from(call).pipe(timeout(limit)));

/** Waits for the user to return from another app, but goes on after `PATIENCE_MS`: some apps never report it. */
export const untilBack = (visit: Promise<void>): Promise<void> =>
  firstValueFrom(from(visit).pipe(timeout({ each: PATIENCE_MS, with: () => of(undefined) })));
