import { Hono } from 'hono';
import { asHtml } from '../../src/app/core/records/helpers/texts.ts';
import type { DeepLink, DeepLinkClick, ReferralCampaign, UserId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import { bookingsOf } from '../booking/bookings.ts';
import type { OwnCredit } from '../booking/credits.ts';
import { addCredit } from '../booking/credits.ts';
import { CURRENCY } from '../season/price-lists.ts';
import { Fault, notSignedIn } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { moment, optional, readBody, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf, customerOf, findAccount } from '../server/state.ts';
import { findLink } from './short-links.ts';

const campaign: ReferralCampaign = {
  rewardReceiver: 10,
  rewardSender: 10,
  defaultMinimumPayment: 40,
  maxUsesPerLink: 20,
  currency: CURRENCY,
};

/** How a customer has come here. */
interface Referral {
  inviter: Account;
  isRewarded: boolean;
}

/** Links that brought somebody here, and the credits that come of invitations. */
export function deepLinkCalls(state: State): Hono {
  const clicks: DeepLinkClick[] = [];
  const referrals = new Map<UserId, Referral>();

  /** Who has made the link behind a click. */
  function findCreator(clickId: number): Account {
    const click = clicks.find(({ id }) => id === clickId);
    const creator = findLink(state, click?.url)?.creator;
    if (!creator) throw new Fault(404, 'NOEXISTINGLINK', `No customer's link has the click ${clickId}.`);
    return creator;
  }

  return new Hono()
    .post('/deeplinking/link/add', async (c) => {
      const creator = accountOf(state, c);
      const body = await readBody(c);
      text(body, 'currentSalesChannelKey');
      const link = findLink(state, text(body, 'url'));
      if (link) link.creator ??= creator;
      return c.body(null, 204);
    })
    .get('/deeplinking/link/get/byclickid/:id', (c) => {
      const clickId = wholeNumber(c.req.param(), 'id');
      const createdBy = nameOf(findCreator(clickId));
      return c.json<DeepLink>({ url: clicks[clickId - 1].url ?? '', createdBy });
    })
    .get('/deeplinking/app/campaign/info/:channel', (c) => c.json(campaign))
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
      const label = readOperation(await readBody(c));
      const inviter = findCreator(wholeNumber(c.req.param(), 'id'));
      if (inviter === account) throw new Fault(400, 'INVALIDREFERRAL', 'Nobody invites themselves.');
      if (referrals.has(account.user.id)) {
        throw new Fault(400, 'ALREADYINVITED', 'A welcome credit comes once.');
      }
      if (bookingsOf(state, account).length) {
        throw new Fault(400, 'TOOOLDUSER', 'Invitations are for new customers.');
      }
      referrals.set(account.user.id, { inviter, isRewarded: false });
      const credit = reward(account, campaign.rewardReceiver, `${label} ${nameOf(inviter)}`);
      account.welcomeCreditId = credit.id;
      return c.body(null, 204);
    })
    .post('/deeplinking/referral/finishedorder', async (c) => {
      const account = accountOf(state, c);
      const label = readOperation(await readBody(c));
      const referral = referrals.get(account.user.id);
      if (referral && !referral.isRewarded && bookingsOf(state, account).length) {
        referral.isRewarded = true;
        reward(referral.inviter, campaign.rewardSender, `${label} ${nameOf(account)}`);
      }
      return c.body(null, 204);
    });
}

const nameOf = ({ user: { firstname, lastname } }: Account) =>
  [firstname, lastname].filter(Boolean).join(' ');

const reward = (account: Account, credits: number, label: string): OwnCredit =>
  addCredit(account, { label: asHtml(label), credits, minimumPayment: campaign.defaultMinimumPayment });

/** The beginning of the credit's label. The name of the person whom the credit comes from follows it. */
function readOperation(body: Fields): string {
  text(body, 'currentSalesChannelKey');
  return text(body, 'creditLabel');
}
