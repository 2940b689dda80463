import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RUNTIME } from '@app/core/platform/runtime';
import type { PaymentPlatform, PaymentProcessingType } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { PaymentService } from './payment.service';

type Option = [PaymentProcessingType, PaymentPlatform?];

const card: Option = ['STRIPE_CREDITCARD'];
const sofort: Option = ['SOFORT', 'ANDROID'];
const applePay: Option = ['STRIPE_APPLE_PAY', 'IOS'];

it.each<{ where: string; preferred?: PaymentProcessingType; options: Option[]; method?: string }>([
  { where: 'ios', preferred: 'SOFORT', options: [sofort], method: 'SOFORT' },
  { where: 'android', preferred: 'SOFORT', options: [card, sofort], method: 'SOFORT' },
  { where: 'ios', preferred: 'SOFORT', options: [applePay, sofort, card], method: 'STRIPE_CREDITCARD' },
  { where: 'ios', preferred: 'SOFORT', options: [sofort, applePay], method: 'SOFORT' },
  { where: 'browser', preferred: 'STRIPE_APPLE_PAY', options: [card, applePay], method: 'STRIPE_APPLE_PAY' },
  { where: 'ios', options: [] },
])('preselects $method of $options on $where', ({ where, preferred, options, method }) => {
  const runtime = { isNative: where !== 'browser', platform: where === 'ios' ? 'ios' : 'android' };
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: RUNTIME, useValue: runtime }],
  });
  const offered = options.map(([type, platform]) => ({ type, platform }));
  expect(TestBed.inject(PaymentService).checkPreferredPaymentMethod(preferred, offered)).toBe(method);
});
