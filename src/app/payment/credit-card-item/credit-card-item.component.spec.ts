/*
 * Takes one card row from selectable to selected to expired, and checks it by its role and
 * accessible name. A click emits the card but doesn't select it: the row is ticked only after the
 * selected input is set from outside.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { provideTestApp } from '@testing/app';
import { CreditCardItemComponent } from './credit-card-item.component';

it('can be chosen for as long as the back end takes the card', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(CreditCardItemComponent);
  const choose = vi.fn();
  fixture.componentInstance.qzSelectCard.subscribe(choose);
  const card = { truncatedcardpan: '4242', expirationDate: '2027-03-31' };
  fixture.componentRef.setInput('cardInfo', card);
  fixture.componentRef.setInput('selectable', true);

  const row = page.getByRole('checkbox', { name: /4242.*expiration/ });
  await expect.element(row).toHaveAttribute('aria-checked', 'false');
  await row.click();
  expect(choose).toHaveBeenCalledExactlyOnceWith(card);

  fixture.componentRef.setInput('selected', true);
  await expect.element(row).toHaveAttribute('aria-checked', 'true');
  // The first round keeps the date that was selectable before, the second has none. Both rows are
  // disabled, so it is the INACTIVE state that decides, not the date.
  for (const expirationDate of [card.expirationDate, undefined]) {
    fixture.componentRef.setInput('cardInfo', { ...card, expirationDate, paymentInfoState: 'INACTIVE' });
    await expect.element(page.getByRole('checkbox', { name: /4242.*expired/ })).toBeDisabled();
  }
});
