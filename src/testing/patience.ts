/**
 * How long a spec waits for something that is bound to happen. Vitest's own second is less than a lazy import takes on
 * a busy machine. A spec that passes never waits this long.
 */
export const PATIENCE_MS = 20_000;
