/*
 * Checks how the API refuses bad requests, by calling the Hono app directly through `request`,
 * without a server or a port. One test sweeps the registered routes with generated queries and
 * bodies and asks only for broad promises. The other sends a table of single calls and compares
 * the exact status and label. Both begin with `signIn`, which builds an app over a newly created
 * state, so what one test changes doesn't reach the other through that state. Within a test the
 * calls share it and run one after another.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ApiError } from '../../src/app/core/records/index.ts';
import { demoLogin } from '../account/members.ts';
import { api } from './api.ts';
import { createState } from './state.ts';

/**
 * The shorthand `{ MVAUTHSI }` turns this constant's name into the name of the header, so renaming
 * it would change what is sent. The login and the later calls have to send the same value to count
 * as one session.
 */
const MVAUTHSI = 'a-session';

/** The API as a signed-in customer meets it. */
async function signIn() {
  const calls = api(createState());
  await calls.request('/login', { method: 'POST', headers: { MVAUTHSI }, body: JSON.stringify(demoLogin) });
  return calls;
}

// Counts for the sweep: 8 fixed bodies and 9 generated ones make 17, which with 3 queries gives 51
// requests for a route that isn't a GET, and 3 for a GET.
test('no call breaks on bad input, and none answers 409, which would sign the user out', async () => {
  const calls = await signIn();
  // These two end the session, and the routes tried after them would then be met signed out. The
  // entries must match the method and path just as the routes are registered.
  const endOfSession = ['GET /logout', 'DELETE /customer/profile'];
  // Hono lists middleware and catch-all handlers under the method 'ALL'. They are no calls of
  // their own, so they are dropped.
  const routes = calls.routes.filter(
    ({ method, path }) => method !== 'ALL' && !endOfSession.includes(`${method} ${path}`),
  );
  // With an empty list the loops below would pass without sending a single request.
  assert.ok(routes.length > 10);
  const queries = ['', '?regionId=x&offset=-1&limit=1e99&archive=2&deviceId=', '?__proto__=1&regionId=%00'];
  // In order: no body, an empty one, broken JSON, then valid JSON that is no plain object. In the
  // last, `JSON.parse` makes `__proto__` an ordinary own field, which a copy by assignment would
  // turn into a prototype.
  const bodies = [undefined, '', '{', 'null', '[]', '"text"', '7', '{"__proto__":{"authenticated":true}}'];
  // `{ toString: 1 }` makes `String(value)` throw, and 400 nines become Infinity when read as a
  // number.
  const values: unknown[] = [0, '', 'x', true, null, [], {}, { toString: 1 }, '9'.repeat(400)];
  const names =
    'eventId rating comment performanceIds promotionIds url email password contextInfos cookies privacySettings salutation locale phone address names imageData deviceId selected uuid subscriptionId userId idDocs'.split(
      ' ',
    );
  // Each value makes one body in which every name holds that value, so a call meets it in
  // whichever of these fields it reads.
  bodies.push(
    ...values.map((value) => JSON.stringify(Object.fromEntries(names.map((name) => [name, value])))),
  );

  for (const { method, path } of routes) {
    for (const query of queries) {
      // A GET request may not carry a body, and building one with it would throw before the API is
      // reached.
      for (const body of method === 'GET' ? [undefined] : bodies) {
        // Fills each path parameter with 'x', together with its pattern if it has one:
        // '/a/:id{[0-9]+}/b' becomes '/a/x/b'.
        const address = path.replaceAll(/:\w+(\{.*?\})?/g, 'x') + query;
        const answer = await calls.request(address, { method, headers: { MVAUTHSI }, body });
        const what = `${method} ${address} with ${body}: ${answer.status}`;
        assert.ok(answer.status < 500 && answer.status !== 409, what);
        // The body is parsed for refusals only, since a successful answer need not hold JSON.
        if (answer.status >= 400) assert.ok(((await answer.json()) as ApiError).errorStatusLabel, what);
      }
    }
  }
});

test('a refusal names its reason', async () => {
  const calls = await signIn();
  // The performance id consists of digits but is sent as text, and the table expects a 400 for
  // that.
  const textualId = { selected: { performanceId: '90101', seatReservations: [] }, uuid: 'any' };
  // Status and label are both listed because neither follows from the other: VALIDATIONERROR comes
  // with 400, but with 413 for the name of 34 million characters.
  const cases: [call: string, body: unknown, status: number, label: string][] = [
    ['POST /cookie', '{', 400, 'VALIDATIONERROR'],
    ['POST /login', { email: 7, password: 'x' }, 400, 'VALIDATIONERROR'],
    ['POST /login', { email: 'nobody@lakmora.example', password: 'x' }, 401, 'UNAUTHORIZED'],
    ['PUT /customer/profile', { salutation: 'SIR' }, 400, 'VALIDATIONERROR'],
    ['PUT /customer/profile', { firstname: 'x'.repeat(34_000_000) }, 413, 'VALIDATIONERROR'],
    ['PUT /user/region?regionId=99', {}, 404, 'ENTITYNOTFOUND'],
    ['POST /v2/reservation/performance/reserve', textualId, 400, 'VALIDATIONERROR'],
    ['GET /devices', undefined, 400, 'VALIDATIONERROR'],
    ['GET /events?limit=5000', undefined, 400, 'VALIDATIONERROR'],
    ['GET /events?dateFrom=tomorrow', undefined, 400, 'VALIDATIONERROR'],
    ['GET /events?regionIds=1&regionIds=x', undefined, 400, 'VALIDATIONERROR'],
    ['GET /events/901?performanceId=90201', undefined, 404, 'ENTITYNOTFOUND'],
    ['GET /nothing/here', undefined, 404, 'NOTFOUND'],
  ];
  for (const [call, body, status, label] of cases) {
    // Method and path are parted at the space, so a path in the table must not contain one itself.
    const [method, path] = call.split(' ');
    // Objects are turned into JSON, while a string goes out as it stands. That keeps '{' broken,
    // where `JSON.stringify` would make a valid JSON text of it.
    const answer = await calls.request(path, {
      method,
      headers: { MVAUTHSI },
      body: typeof body === 'object' ? JSON.stringify(body) : (body as string | undefined),
    });
    assert.equal(answer.status, status, call);
    assert.equal(((await answer.json()) as ApiError).errorStatusLabel, label, call);
  }
});
