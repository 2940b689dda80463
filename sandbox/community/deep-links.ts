import { Hono } from 'hono';
import type { DeepLinkClick, UserId } from '../../src/app/core/records/index.ts';
import { addCredit } from '../booking/credits.ts';
import { Fault, notSignedIn } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { moment, optional, readBody, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf, findAccount } from '../server/state.ts';

/** Links that brought somebody here, and the credits that come of invitations. */
export function deepLinkCalls(state: State): Hono {
  const clicks: DeepLinkClick[] = [];
  const welcomed = new Set<UserId>();
  return new Hono()
    .post('/deeplinking/link/add', async (c) => {
      if (!findAccount(state, c)) throw notSignedIn();
      const body = await readBody(c);
      text(body, 'url');
      text(body, 'currentSalesChannelKey');
      return c.body(null, 204);
    })
    .post('/deeplinking/click', async (c) => {
      const body = await readBody(c);
      const clickedById = wholeNumber(body, 'clickedById');
      if (findAccount(state, c)?.user.id !== clickedById) throw notSignedIn();
      const click: DeepLinkClick = {
        id: clicks.length + 1,
        clickDate: optional(moment, body, 'clickDate')?.toISO() ?? undefined,
        url: optional(text, body, 'url'),
        clickedById,
        uuid: text(body, 'uuid'),
        currentSalesChannelKey: text(body, 'currentSalesChannelKey'),
        linkId: optional(text, body, 'linkId'),
      };
      clicks.push(click);
      return c.json(click);
    })
    .post('/deeplinking/referral/create/:id', async (c) => {
      const account = customerOf(state, c);
      const creditLabel = readOperation(await readBody(c));
      const clickId = wholeNumber(c.req.param(), 'id');
      if (!clicks.some(({ id }) => id === clickId)) {
        throw new Fault(404, 'NOEXISTINGLINK', `Nobody followed an invitation with the click ${clickId}.`);
      }
      if (welcomed.has(account.user.id))
        throw new Fault(400, 'ALREADYINVITED', 'A welcome credit comes once.');
      welcomed.add(account.user.id);
      addCredit(account, { label: `${creditLabel} Lakmora`, credits: 10, minimumPayment: 40 });
      return c.body(null, 204);
    })
    .post('/deeplinking/referral/finishedorder', async (c) => {
      if (!findAccount(state, c)) throw notSignedIn();
      readOperation(await readBody(c));
      return c.body(null, 204);
    });
}

/** Gives the name of the credit, which ends where the name of whoever grants it follows. */
function readOperation(body: Fields): string {
  text(body, 'currentSalesChannelKey');
  return text(body, 'creditLabel');
}
