import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { describe, expect, it, vi } from 'vitest';
import type { Runtime } from '@app/core/platform/runtime';
import { RUNTIME } from '@app/core/platform/runtime';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';
import type { CreditCard, PaymentInfo, PaymentProcessingType } from '@app/core/records';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { PaymentSelectors } from '@app/store/payment/payment.selectors';
import { provideTestApp, recordActions } from '@testing/app';
import { PurchaseService } from '../purchase.service';
import { PaymentSelectionComponent } from './payment-selection.component';

const card = (pseudocardpan: string, paymentProcessingType: PaymentProcessingType): CreditCard => ({
  pseudocardpan,
  truncatedcardpan: pseudocardpan,
  paymentProcessingType,
  paymentInfoState: 'ACTIVE',
});

const info = (types: PaymentProcessingType[], more?: Partial<PaymentInfo>) =>
  ({
    reservation: {},
    paymentProcessingTypes: types.map((type) => ({ type, platform: 'ALL' })),
    ...more,
  }) as PaymentInfo;

interface Setting {
  types: PaymentProcessingType[];
  paymentInfo?: Partial<PaymentInfo>;
  method?: PaymentProcessingType;
  runtime?: Partial<Runtime>;
  merchantIdentifier?: string;
  isAvailable?: (wallet: Wallet) => Promise<boolean>;
}

async function render({ types, paymentInfo, method = types[0], merchantIdentifier, ...setting }: Setting) {
  const askForCard = vi.fn(() => new Promise<boolean>(() => undefined));
  const open = vi.fn(() => Promise.resolve());
  const { isAvailable = () => Promise.resolve(false) } = setting;
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: { payment: { merchantIdentifier }, services: { applePaySetupUrl: 'https://help.test' } },
      }),
      provideIonicAngular({ animated: false }),
      { provide: RUNTIME, useValue: { isNative: false, platform: 'android', ...setting.runtime } },
      { provide: WalletPort, useValue: { isAvailable } },
      { provide: SystemBrowserPort, useValue: { open } },
      { provide: PurchaseService, useValue: { askForCard } },
    ],
  });
  const store = TestBed.inject(Store);
  const prepare = (offered: PaymentProcessingType[], paymentMethod: PaymentProcessingType) => {
    const prepared = info(offered, paymentInfo);
    store.dispatch(
      PaymentActions.isBookableSuccess({ paymentInfo: prepared, navigation: { redirectUrl: null } }),
    );
    store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod }));
  };
  prepare(types, method);
  const actions = recordActions();
  const fixture = TestBed.createComponent(PaymentSelectionComponent);
  await fixture.whenStable();
  const host = fixture.nativeElement as HTMLElement;
  return {
    host,
    fixture,
    store,
    actions,
    prepare,
    askForCard,
    open,
    radio: (type: PaymentProcessingType) =>
      [...host.querySelectorAll('ion-radio')].find(({ value }) => value === type)!,
    checked: () =>
      [...host.querySelectorAll('ion-radio')]
        .filter(({ ariaChecked }) => ariaChecked === 'true')
        .map(({ value }) => value as PaymentProcessingType),
  };
}

it('starts with the proposed method, and then leaves the choice to the customer', async () => {
  const types: PaymentProcessingType[] = ['STRIPE_CREDITCARD', 'PAYPALEXPRESS', 'SOFORT'];
  const { radio, checked, actions, prepare, store, fixture } = await render({ types });
  await expect.poll(checked).toEqual(['STRIPE_CREDITCARD']);

  radio('PAYPALEXPRESS').click();
  await expect.poll(checked).toEqual(['PAYPALEXPRESS']);
  radio('PAYPALEXPRESS').click();
  expect(actions).toEqual([PaymentActions.updatePaymentMethod({ paymentMethod: 'PAYPALEXPRESS' })]);

  store.dispatch(PaymentActions.updatePaymentMethod({ paymentMethod: 'SOFORT' }));
  expect(fixture.componentInstance.paymentRadioGroup()).toBe('PAYPALEXPRESS');

  // A code has changed the cart, which can't be paid with PayPal any more.
  prepare(['STRIPE_CREDITCARD', 'SOFORT'], 'STRIPE_CREDITCARD');
  await expect.poll(checked).toEqual(['STRIPE_CREDITCARD']);
});

it("marks the card that is sent, among the chosen provider's own", async () => {
  const [first, second, hosted] = [
    card('first', 'STRIPE_CREDITCARD'),
    card('second', 'STRIPE_CREDITCARD'),
    card('hosted', 'CREDITCARD'),
  ];
  const { host, radio, store, askForCard } = await render({
    types: ['STRIPE_CREDITCARD', 'CREDITCARD'],
    paymentInfo: { existingCreditCardInfos: [first, second, hosted] },
  });
  const buttons = () => [...host.querySelectorAll<HTMLElement>('qz-credit-card-item ion-button')];
  const marked = () =>
    buttons().map((each) => [each.textContent.trim(), each.classList.contains('selected')]);
  expect(marked()).toEqual([
    ['first', true],
    ['second', false],
  ]);
  buttons()[1].click();
  await expect.poll(marked).toEqual([
    ['first', false],
    ['second', true],
  ]);

  radio('CREDITCARD').click();
  await expect.poll(marked).toEqual([['hosted', true]]);
  expect(store.selectSignal(PaymentSelectors.selectCardToPayWith)()).toEqual(hosted);

  const addCard = host.querySelector<HTMLElement>('qz-stored-cards > ion-button')!;
  addCard.click();
  addCard.click();
  expect(askForCard.mock.calls).toEqual([['CREDITCARD']]);
});

it("shows the country of the customer's bank, and doesn't take another one for a way to pay", async () => {
  const { host, checked, actions } = await render({
    types: ['SOFORT', 'PAYPALEXPRESS'],
    paymentInfo: { sofortBankingCountries: ['AT', 'DE'], selectedSofortBankingCountry: 'AT' },
  });
  const select = host.querySelector('ion-select')!;
  expect(select.value).toBe('AT');

  select.value = 'DE';
  select.dispatchEvent(new CustomEvent('ionChange', { bubbles: true, detail: { value: 'DE' } }));
  expect(actions).toEqual([PaymentActions.updateSofortBankingCountry({ country: 'DE' })]);
  await expect.poll(checked).toEqual(['SOFORT']);
});

describe('wallets', () => {
  const types: PaymentProcessingType[] = ['STRIPE_GOOGLE_PAY', 'STRIPE_APPLE_PAY', 'STRIPE_CREDITCARD'];
  const iPhone = { isNative: true, platform: 'ios' } as const;
  const both = ['STRIPE_APPLE_PAY', 'STRIPE_GOOGLE_PAY', 'STRIPE_CREDITCARD'];

  it.each<Partial<Setting> & { case: string; rows: string[]; setup?: boolean }>([
    {
      case: 'can pay',
      types,
      merchantIdentifier: 'merchant',
      isAvailable: () => Promise.resolve(true),
      rows: both,
    },
    { case: 'can not pay', types, merchantIdentifier: 'merchant', rows: both.slice(2) },
    { case: 'have no merchant', types, isAvailable: () => Promise.resolve(true), rows: both.slice(1) },
    {
      case: 'never answer',
      types: ['STRIPE_APPLE_PAY'],
      merchantIdentifier: 'merchant',
      isAvailable: () => new Promise(() => undefined),
      runtime: iPhone,
      rows: [],
    },
    {
      case: 'are the only way to pay, and not set up',
      types: ['STRIPE_APPLE_PAY'],
      runtime: iPhone,
      rows: ['STRIPE_APPLE_PAY, disabled'],
      setup: true,
    },
    { case: 'are not for this device', types: ['STRIPE_APPLE_PAY'], rows: [] },
  ])('that $case', async ({ rows, setup = false, ...setting }) => {
    const { host, fixture, open } = await render({ types, ...setting });
    await fixture.whenStable();
    const shown = [...host.querySelectorAll('ion-radio')].map(
      ({ value, disabled }) => value + (disabled ? ', disabled' : ''),
    );
    expect(shown).toEqual(rows);

    host.querySelector<HTMLElement>('qz-apple-pay > ion-button')?.click();
    expect(open.mock.calls).toEqual(setup ? [['https://help.test']] : []);
  });
});
