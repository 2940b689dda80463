/*
 * Plays a support desk with two calls: one takes a file and returns a token, the other takes a
 * request that may name such tokens. Files have to come first, because a request is refused if it
 * names a token that the desk does not hold. Faults from either call pass through the desk's own
 * error handler.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { Fault, invalid } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { email, readBody, record, text } from '../server/input.ts';
import { limitBody } from '../server/limit-body.ts';

/** The support desk is somebody else's service. It knows no customers and has errors of its own kind. */
export function supportDeskCalls(): Hono {
  // Kept per desk: another call of supportDeskCalls starts without uploads and counts from 1
  // again.
  const uploads = new Set<string>();
  let requests = 0;
  const desk = new Hono();
  desk.onError((error, c) => {
    if (!(error instanceof Fault)) throw error;
    // A Fault with any status but 413 becomes 422; other errors are thrown on.
    return c.json({ error: 'RecordInvalid', description: error.message }, error.status === 413 ? 413 : 422);
  });
  return desk
    .use(limitBody)
    .post('/api/v2/uploads.json', async (c) => {
      const fileName = text(c.req.query(), 'filename');
      const { byteLength: size } = await c.req.arrayBuffer();
      // An empty file gets no token.
      if (!size) throw invalid('The file is empty.');
      const token = randomUUID();
      uploads.add(token);
      return c.json({ upload: { token, attachment: { file_name: fileName, size } } }, 201);
    })
    .post('/api/v2/requests.json', async (c) => {
      const request = record(await readBody(c), 'request');
      const requester = record(request, 'requester');
      text(requester, 'name');
      email(requester, 'email');
      text(request, 'subject');
      const comment = record(request, 'comment');
      text(comment, 'body');
      for (const token of list(comment, 'uploads')) {
        // Deleting is check and use in one, so a token works once, and naming it twice in a list
        // fails.
        if (!uploads.delete(String(token))) throw invalid(`There is no upload ${String(token)}.`);
      }
      // Wrapped in an object because record looks a value up by name.
      for (const field of list(request, 'custom_fields')) text(record({ field }, 'field'), 'id');
      return c.json({ request: { id: ++requests, status: 'new' } }, 201);
    });
}

function list(fields: Fields, name: string): unknown[] {
  // A missing or null list counts as empty.
  const values = fields[name] ?? [];
  if (!Array.isArray(values)) throw invalid(`"${name}" must be a list.`);
  return values;
}
