/*
 * Shows a payment page for an order and carries out what the customer decides there. Orders start
 * in the order calls, which redirect here with the path from pagePathOf, and both sides share them
 * through the state. The decision goes to approve or cancel, and the page is then drawn again from
 * the changed order, with the form replaced by the result.
 */
import { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { renderSVG } from 'uqr';
import { PaymentProcessingType, ProcessStepStatus } from '../../src/app/core/records/payment.ts';
import type { Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { State } from '../server/state.ts';
import type { Order } from './order-run.ts';
import { approve, cancel, progressOf } from './order-run.ts';
import { standInPage } from './stand-in-page.ts';

/**
 * Has to match the path under which these pages are mounted, since redirects are built from it.
 */
const PAGES = '/www/providers';

export const pagePathOf = ({ transactionId }: Order): string => `${PAGES}/${transactionId}`;

/** Stand in for the pages of banks and other providers, where the customer pays or doesn't. */
export function providerPages(state: State): Hono {
  // The transaction id alone finds the order, with no customer involved, so the page also opens on
  // a phone that has scanned its code.
  const findOrder = (id: string) =>
    [...state.orders.values()].find(({ transactionId }) => transactionId === id);
  return new Hono()
    .get('/:id', (c) => {
      const order = findOrder(c.req.param('id'));
      return order ? c.html(drawPage(order, c.req.url)) : c.notFound();
    })
    .post('/:id', async (c) => {
      const order = findOrder(c.req.param('id'));
      if (!order) return c.notFound();
      const { decision } = await c.req.parseBody();
      // Any other value, or none at all, cancels.
      if (decision === 'pay') approve(state, order);
      else cancel(order);
      // A 303 makes the browser fetch the page with GET, so reloading it doesn't send the decision
      // again.
      return c.redirect(pagePathOf(order), 303);
    });
}

/**
 * Methods that are missing here get the general title for a bank.
 */
const names: Partial<Record<PaymentProcessingType, Localized>> = {
  [PaymentProcessingType.PP]: 'PayPal',
  [PaymentProcessingType.PayoneBluecode]: 'Bluecode',
};

const texts = {
  bank: { de: 'Deine Bank', en: 'Your bank' },
  scan: {
    de: 'Scanne den Code mit dem Telefon, oder bezahle hier:',
    en: 'Scan the code with a phone, or pay here:',
  },
  pay: { de: 'Bezahlen', en: 'Pay' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  paid: { de: 'Danke, das ist bezahlt.', en: 'Thank you, this is paid.' },
  unpaid: { de: 'Hier gibt es nichts mehr zu bezahlen.', en: 'There is nothing left to pay here.' },
  close: { de: 'Du kannst diese Seite schließen.', en: 'You can close this page.' },
};

function drawPage(order: Order, address: string) {
  const { language, paymentInfo, paymentProcessingType, totalAmount, startedAt } = order;
  const say = (text: Localized) => inLanguage(text, language);
  const title = say(names[paymentProcessingType] ?? texts.bank);
  // The language sets the format: 12.5 in euros becomes "12,50 €" in German and "€12.50" in
  // English.
  const amount = totalAmount.toLocaleString(language, { style: 'currency', currency: paymentInfo.currency });
  const isForPhones = paymentProcessingType === PaymentProcessingType.PayoneBluecode;
  const status = progressOf(order).currentProcessStepStatus;
  // Whatever is neither cancelled nor failed counts as paid, including an order that is still
  // being processed.
  const isPaid = status !== ProcessStepStatus.Cancelled && status !== ProcessStepStatus.Failed;
  // An order without startedAt gets the form, any other the result. The code for phones holds the
  // address of this very page, and raw keeps its SVG from being escaped. The script posts in the
  // background and closes the tab; where the browser keeps it open, the reload shows the result.
  return standInPage(
    language,
    title,
    startedAt === undefined
      ? html`<p>${paymentInfo.title} <strong>${amount}</strong></p>
          ${
            isForPhones &&
            html`${raw(renderSVG(address))}
              <p>${say(texts.scan)}</p>`
          }
          <form method="post">
            <button name="decision" value="pay">${say(texts.pay)}</button>
            <button name="decision" value="cancel">${say(texts.cancel)}</button>
          </form>
          <script>
            // A tab may only close itself as long as it has shown a single page.
            document.forms[0].onsubmit = async (event) => {
              event.preventDefault();
              await fetch('', { method: 'POST', body: new FormData(event.target, event.submitter) });
              close();
              location.reload();
            };
          </script>`
      : html`<p>${say(isPaid ? texts.paid : texts.unpaid)} ${say(texts.close)}</p>`,
  );
}
