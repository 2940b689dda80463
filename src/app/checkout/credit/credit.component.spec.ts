/*
 * Renders a credit whose stored expiry is midnight on 1 March 2031 and checks that the row names
 * the day before, with the day ahead of the month.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { Settings } from 'luxon';
import { expect, it } from 'vitest';
import type { Credit } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { CreditComponent } from './credit.component';

it('names the last day on which a credit can be spent', async () => {
  // Luxon's 'D' format follows this default, so without it the expected text would depend on the
  // locale of the machine.
  Settings.defaultLocale = 'en-GB';
  TestBed.configureTestingModule({ providers: [provideTestApp({ lang: 'en' })] });
  const texts = { specialcode: { credits: { expiration: 'until {{expiration}}' } } };
  TestBed.inject(TranslateService).setTranslation('en', texts);
  const fixture = TestBed.createComponent(CreditComponent);
  const credit = { label: 'Voucher', credits: 50, currency: 'EUR', expirationDate: '2031-03-01T00:00:00' };
  fixture.componentRef.setInput('credit', credit satisfies Partial<Credit>);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('until 28/02/2031');
});
