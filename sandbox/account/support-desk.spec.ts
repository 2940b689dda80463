/*
 * Drives a fresh desk through Hono's own request method, without a server listening. One upload
 * supplies the token that the ticket helper puts into an otherwise complete request, and each case
 * then spoils one part of it. The tickets share that token, so their order matters.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { SupportTicketData } from '../../src/app/core/records/index.ts';
import { LARGEST_BODY } from '../server/limit-body.ts';
import { supportDeskCalls } from './support-desk.ts';

test('the desk takes complete requests with files that it holds', async () => {
  const desk = supportDeskCalls();
  const post = async (path: string, body: string) => {
    const answer = await desk.request(path, { method: 'POST', body });
    return { status: answer.status, body: (await answer.json()) as { upload: { token: string } } };
  };
  const { upload } = (await post('/api/v2/uploads.json?filename=karte.png', 'bytes')).body;
  // An override replaces a whole field: a comment given without uploads has none.
  const ticket = (request: Partial<SupportTicketData['request']>) =>
    post(
      '/api/v2/requests.json',
      JSON.stringify({
        request: {
          requester: { name: 'Oda', email: 'oda@anderswo.example' },
          subject: 'Karte',
          comment: { body: 'Wo ist sie?', uploads: [upload.token] },
          custom_fields: [{ id: '1', value: '{}' }],
          ...request,
        },
      }),
    );

  // Refused at the address, before the desk looks at the uploads, so the token is still there for
  // the complete ticket below.
  assert.equal((await ticket({ requester: { name: 'Oda', email: 'oda' } })).status, 422);
  assert.equal((await ticket({ comment: { body: '' } })).status, 422);
  assert.equal((await ticket({ comment: { body: 'Hier.', uploads: ['guessed'] } })).status, 422);
  assert.equal((await ticket({})).status, 201);
  assert.equal((await post('/api/v2/uploads.json?filename=leer.png', '')).status, 422);
  // One character more than the limit, each a single byte.
  assert.equal(
    (await post('/api/v2/uploads.json?filename=film.mp4', 'x'.repeat(LARGEST_BODY + 1))).status,
    413,
  );
});
