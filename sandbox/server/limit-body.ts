import { bodyLimit } from 'hono/body-limit';
import { Fault } from './errors.ts';

/** A phone's photo as a PNG in base64 is large. */
export const LARGEST_BODY = 32 * 1024 * 1024;

export const limitBody = bodyLimit({
  maxSize: LARGEST_BODY,
  onError: () => {
    throw new Fault(413, 'VALIDATIONERROR', 'The body is too large.');
  },
});
