import type { ApiError, CookieSession, User } from '../../src/app/core/records/index.ts';
import { api } from '../server/api.ts';
import { createState } from '../server/state.ts';

/** One installation of the app: it sends the cookies that it was given last. */
export function openApp(calls = api(createState())) {
  let cookie = btoa('default');
  const send = (method: string, path: string, body?: object) =>
    calls.request(path, { method, headers: { MVAUTHSI: cookie }, body: body && JSON.stringify(body) });
  return {
    send,
    /** The answer's record, whatever it is. */
    read: async <T>(method: string, path: string, body?: object) =>
      (await (await send(method, path, body)).json()) as T,
    /** The error label of a call that was refused. */
    async refusal(method: string, path: string, body?: object): Promise<string | undefined> {
      const answer = await send(method, path, body);
      return answer.ok ? undefined : ((await answer.json()) as ApiError).errorStatusLabel;
    },
    async start(): Promise<User | undefined> {
      const answer = await send('POST', '/cookie', {
        contextInfos: { device_uuid: 'testuuid' },
        cookies: {},
        timeZoneId: 'Europe/Vienna',
        salesChannel: 'lk',
      });
      const session = (await answer.json()) as CookieSession;
      cookie = session.cookies.MARVAL_COOKIE ?? '';
      return session.user;
    },
  };
}
