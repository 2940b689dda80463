import type { ErrorHandler } from 'hono';
import type { ApiError } from '../../src/app/core/records/index.ts';

/** Never 409: the app takes it for the end of the session and signs the user out. */
type FaultStatus = 400 | 401 | 403 | 404 | 413 | 500;

/** Thrown by a call that can't be answered. `label` is the code for which the app has a text. */
export class Fault extends Error {
  readonly status: FaultStatus;
  readonly label: string;
  /** Whatever else the app is told. */
  readonly details?: ApiError;

  constructor(status: FaultStatus, label: string, message: string, details?: ApiError) {
    super(message);
    this.status = status;
    this.label = label;
    this.details = details;
  }
}

export const invalid = (message: string) => new Fault(400, 'VALIDATIONERROR', message);
export const notFound = (message: string) => new Fault(404, 'ENTITYNOTFOUND', message);
export const emailInUse = () => new Fault(400, 'EMAIL_IN_USE', 'Somebody else uses this e-mail address.');
export const notSignedIn = () => new Fault(401, 'UNAUTHORIZED', 'Please sign in first.');

export const answerError: ErrorHandler = (error, c) => {
  if (!(error instanceof Fault)) console.error(error);
  const fault =
    error instanceof Fault ? error : new Fault(500, 'INTERNALSERVERERROR', 'Something went wrong.');
  const { label: errorStatusLabel, message: errorClientDefaultMessage, details } = fault;
  return c.json<ApiError>(
    { errorStatus: fault.status, errorStatusLabel, errorClientDefaultMessage, ...details },
    fault.status,
  );
};
