/** Two taps within this time are meant as one. */
export const DOUBLE_TAP_MS = 400;
