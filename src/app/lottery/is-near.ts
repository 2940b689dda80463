const HALF_A_DAY_MS = 12 * 3_600_000;

/** Whether it is worth waiting for a moment. Before one that is further away, the entries are loaded anew. */
export const isNear = (moment: number): boolean => Math.abs(moment - Date.now()) < HALF_A_DAY_MS;
