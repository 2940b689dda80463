/* Why the back end refuses something. Kept apart from the other enums, as only pages loaded on demand ask for it. */

/**
 * With RESERVED_EXTERNAL the organiser holds the seats, with RESERVED_MV only the back end does, and the organiser has yet to
 * confirm them. Every other value says why there are none.
 */
export const ReservationErrorCode = {
  RESERVED_MV: 'RESERVED_MV',
  RESERVED_EXTERNAL: 'RESERVED_EXTERNAL',
  PERFORMANCENOTBOOKABLE: 'PERFORMANCENOTBOOKABLE',
  NOTENOUGHSEATS: 'NOTENOUGHSEATS',
  CONNECTIONPROBLEM: 'CONNECTIONPROBLEM',
  NO_SEATS_SELECTED: 'NO_SEATS_SELECTED',
  DEFAULT: 'DEFAULT',
  SEATS_NOT_AVAILABLE: 'SEATS_NOT_AVAILABLE',
} as const;
export type ReservationErrorCode = (typeof ReservationErrorCode)[keyof typeof ReservationErrorCode];

export const PromotionErrorCode = {
  NO_TICKETS: 'NO_TICKETS',
  MAX_EXECUTIONS_EXCEEDED: 'MAX_EXECUTIONS_EXCEEDED',
  PROMOTION_NOT_ACTIVE: 'PROMOTION_NOT_ACTIVE',
  NOT_IN_TIME_FOR_STOPPED_PROMOTION: 'NOT_IN_TIME_FOR_STOPPED_PROMOTION',
  EMPTY_PROMOTION_CODE: 'EMPTY_PROMOTION_CODE',
  TOO_MANY_PERFORMANCE_EXECUTIONS: 'TOO_MANY_PERFORMANCE_EXECUTIONS',
  TOO_MANY_EXECUTIONS_FOR_SEAT_LOAD: 'TOO_MANY_EXECUTIONS_FOR_SEAT_LOAD',
} as const;
export type PromotionErrorCode = (typeof PromotionErrorCode)[keyof typeof PromotionErrorCode];

export const NotBookableReason = {
  PERFORMANCENOTBOOKABLE: 'PERFORMANCENOTBOOKABLE',
  NOTENOUGHSEATS: 'NOTENOUGHSEATS',
  CONNECTIONPROBLEM: 'CONNECTIONPROBLEM',
  APPLICABILITY: 'APPLICABILITY',
  SUBSCRIPTION_REQUIRED: 'SUBSCRIPTION_REQUIRED',
} as const;
export type NotBookableReason = (typeof NotBookableReason)[keyof typeof NotBookableReason];

/** Failures that a feature answers with an offer of its own in place of the error text. */
export const ErrorStatusLabel = {
  REQUIRED_EMAILVERIFICATION_MISSING: 'REQUIRED_EMAILVERIFICATION_MISSING',
  MISSING_REQUIRED_CUSTOMER_VALUES: 'MISSING_REQUIRED_CUSTOMER_VALUES',
} as const;
export type ErrorStatusLabel = (typeof ErrorStatusLabel)[keyof typeof ErrorStatusLabel];

export const TicketAssignmentRejectReason = {
  SUBSCRIPTIONSPECIALVALIDITY: 'SUBSCRIPTIONSPECIALVALIDITY',
  DOUBLEBOOKING: 'DOUBLEBOOKING',
  SUBSCRIPTIONVALIDITY: 'SUBSCRIPTIONVALIDITY',
  UNKNOWN: 'UNKNOWN',
} as const;
export type TicketAssignmentRejectReason =
  (typeof TicketAssignmentRejectReason)[keyof typeof TicketAssignmentRejectReason];
