/* eslint-disable no-restricted-properties -- These are the waits that the rule points to. */
import { vi } from 'vitest';
import { PATIENCE_MS } from './patience';

/** Tries until the callback no longer throws. */
export const waitFor = <T>(attempt: () => T | Promise<T>) => vi.waitFor(attempt, PATIENCE_MS);

/** Asks until the answer is truthy. */
export const waitUntil = <T>(ask: () => T | Promise<T>) => vi.waitUntil(ask, PATIENCE_MS);
