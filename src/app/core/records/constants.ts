/** Tickets for one performance, where the organiser sets no limit of its own. */
export const maxTicketsInCart = 6;

/** Page size of event lists. */
export const EVENTLOADLIMIT = 24;

/** Sectors of a layered seat plan on show at once, before older ones without reservations are hidden. */
export const MAX_SECTORS = 4;

export const PAYMENTINFOSTATE = Object.freeze({ ACTIVE: 'ACTIVE', INACTIVE: 'INACTIVE' } as const);
export type PAYMENTINFOSTATE = (typeof PAYMENTINFOSTATE)[keyof typeof PAYMENTINFOSTATE];

export const PayoneCheckStatus = Object.freeze({ VALID: 'VALID', ERROR: 'ERROR' } as const);
export type PayoneCheckStatus = (typeof PayoneCheckStatus)[keyof typeof PayoneCheckStatus];

/** Files a performance under its day in calendars, and finds it again there. */
export const DATEFORMAT_KEY = 'yyyy-MM-dd';
