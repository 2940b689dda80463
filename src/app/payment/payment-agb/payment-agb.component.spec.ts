/*
 * Renders the legal part of the payment page in a browser and checks its links, its check boxes
 * and what it tells its parent. One helper builds the component from a cart, the page settings and
 * an optional link to the partner's terms. It returns what the tests watch: the emitted
 * acceptances, the recorded store actions and a spy in place of the system browser.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { FaqComponent } from '@app/account/faq/faq.component';
import { LegalTextComponent } from '@app/account/legal-text/legal-text.component';
import type { PaymentPageConfig } from '@app/core/config/saleschannel-config';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { PaymentInfo } from '@app/core/records';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { PartnerLegalComponent } from '../partner-legal/partner-legal.component';
import { PaymentAgbComponent } from './payment-agb.component';

const PARTNER_TC_LINK = 'https://partner.example.test/terms';
const partner = { id: 1, name: 'Festival' };
/**
 * Has both an event and partner information, so the newsletter box and the partner's details can
 * appear.
 */
const ticket = {
  newsletterSend: true,
  eventInfo: {
    basicEventInfo: { partnerName: 'Festival' },
    additionalEventInfo: { partnerInformation: partner },
  },
} as PaymentInfo;
/**
 * Has no event, hence no partner, but newsletterSend is set all the same. The last test relies on
 * that.
 */
const voucher = { newsletterSend: true } as PaymentInfo;

/**
 * The configuration has to be in place before the component is created, as it is injected then.
 */
function render(paymentInfo: PaymentInfo, paymentPage: PaymentPageConfig = {}, partnerLink?: string) {
  const openBrowser = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { PARTNER_TC_LINK: partnerLink, APP_CONFIG: { pages: { paymentPage } } } }),
      { provide: SystemBrowserPort, useValue: { open: openBrowser } },
    ],
  });
  const fixture = TestBed.createComponent(PaymentAgbComponent);
  const accepted: boolean[] = [];
  // An output doesn't repeat earlier values, so this has to listen before the first change
  // detection, during which the first acceptance is emitted.
  fixture.componentInstance.acceptedTermsAndConditions.subscribe((value) => accepted.push(value));
  fixture.componentRef.setInput('paymentInfo', paymentInfo);
  fixture.detectChanges();
  return { fixture, accepted, openBrowser, actions: recordActions() };
}

/** Ionic's check box holds a native one. */
const checkbox = (name: string | RegExp) => page.getByRole('checkbox', { name }).first();

it('lets people pay once they have ticked the terms, where the edition asks for that', async () => {
  const { accepted } = render(ticket, { explicitTermsAndConditionsApproval: true });
  // The refusal is reported at once, before anybody taps, so a parent needn't assume a starting
  // value.
  expect(accepted).toEqual([false]);

  const box = checkbox('payment.legal.terms-and-conditions');
  await box.click();
  // Compares the whole history, not just the last value: an acceptance that was emitted twice
  // would fail here.
  await expect.poll(() => accepted).toEqual([false, true]);
  await box.click();
  await expect.poll(() => accepted).toEqual([false, true, false]);
});

it('counts the terms as accepted elsewhere', () => {
  // Without the setting, acceptance is emitted during the first render and no terms box is drawn.
  expect(render(ticket).accepted).toEqual([true]);
  expect(page.getByText('payment.legal.terms-and-conditions').elements()).toEqual([]);
});

it.each([
  { cart: 'ticket', paymentInfo: ticket, link: undefined, links: ['agb.firstparty.2'] },
  {
    cart: 'ticket',
    paymentInfo: ticket,
    link: PARTNER_TC_LINK,
    links: ['details', 'agb.partner.text.2', 'agb.partner.text.4'],
  },
  {
    cart: 'voucher',
    paymentInfo: voucher,
    link: PARTNER_TC_LINK,
    links: ['agb.partner.text.2', 'agb.partner.text.4'],
  },
])("under a $cart links to $links with the organiser's terms at $link", ({ paymentInfo, link, links }) => {
  const { fixture } = render(paymentInfo, {}, link);
  const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button, ion-button');
  const labels = [...buttons].map(({ textContent }) => textContent.trim());
  // The order counts, and the FAQ link comes last in each case. The details need both a partner
  // and a link to the partner's terms: the ticket without the link lacks them, and so does the
  // voucher with it.
  expect(labels).toEqual([...links, 'checkfaqp2'].map((key) => `payment.legal.${key}`));
});

it('opens what the links name', async () => {
  const { actions, openBrowser } = render(ticket, {}, PARTNER_TC_LINK);
  const modals = [
    { link: 'details', options: { component: PartnerLegalComponent, componentProps: { partner } } },
    {
      link: 'agb.partner.text.2',
      options: {
        component: LegalTextComponent,
        componentProps: { legalTextType: 'TERMS_AND_CONDITIONS' as const },
      },
    },
    { link: 'checkfaqp2', options: { component: FaqComponent } },
  ];
  // One link after the other, since each check looks at the latest action.
  for (const { link, options } of modals) {
    await page.getByRole('button', { name: `payment.legal.${link}` }).click();
    // Polls because the component of a modal is imported first, and the action follows only after
    // that.
    await expect.poll(() => actions.at(-1)).toEqual(ModalActions.create({ options }));
  }
  // The partner's terms are a web page, so they go to the system browser instead of a modal.
  await page.getByRole('button', { name: 'payment.legal.agb.partner.text.4' }).click();
  expect(openBrowser).toHaveBeenCalledExactlyOnceWith(PARTNER_TC_LINK);
});

it("asks for the organiser's newsletter, and shows what the order will say", async () => {
  const { fixture, actions } = render(ticket);
  const box = checkbox(/newsletter1 Festival .*newsletter2/);
  // Ticked without a tap, because the ticket's newsletterSend is true.
  await expect.element(box).toBeChecked();

  await box.click();
  await expect.poll(() => actions.at(-1)).toEqual(PaymentActions.toggleNewsletter({ sendNewsletter: false }));

  // The input is not wired to the store here, so it still says true after the tap. A copy counts
  // as a new value and makes the box follow it again; setting the same object would change
  // nothing.
  fixture.componentRef.setInput('paymentInfo', { ...ticket });
  await expect.element(box).toBeChecked();
});

it.each([
  { why: 'a voucher has no organiser', paymentInfo: voucher, config: {} },
  { why: 'the edition has none', paymentInfo: ticket, config: { hidePartnerNewsletter: true } },
])('does not ask for a newsletter when $why', ({ paymentInfo, config }) => {
  const { fixture } = render(paymentInfo, config);
  // No terms box is drawn under these settings either, so an empty list means that the newsletter
  // box is missing.
  expect(page.getByRole('checkbox').elements()).toEqual([]);
  // The payment info still reaches the model although nothing is drawn, so hiding the question
  // doesn't turn the value to false.
  expect(fixture.componentInstance.newsletterModel()).toBe(true);
});
