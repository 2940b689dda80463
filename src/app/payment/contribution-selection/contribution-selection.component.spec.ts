/*
 * Runs the donation selection in a real browser and checks two things side by side: what is shown
 * as pressed or slid to, and what is reported through qzAmountChanged. Each test renders the
 * component through show, which records the reports in order from the first rendering on. The
 * cases cover the start from a cart, single and double taps, a free amount, and the slider. An
 * amount restored from the cart is expected without an immediate report, whereas a preselected
 * single amount is reported at once.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ContributionOption } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { ContributionSelectionComponent } from './contribution-selection.component';

const amounts = (...list: number[]) => list.map((amount) => ({ amount }));

const FREE = 'contribution-option.custom.button';
const threeAmounts = { inputType: 'BUTTON', amounts: amounts(10, 20, 50), customAmount: true } as const;

/**
 * Renders the component with an option that needs to name only what matters to the test, as id and
 * currency are filled in. Without an existing amount the cart input is undefined, which is not the
 * same as a cart that holds 0. The array of reports is returned itself, not a copy, so it goes on
 * filling while the test runs.
 */
async function show(option: Partial<ContributionOption>, existing?: number) {
  TestBed.configureTestingModule({
    providers: [provideTestApp(), provideIonicAngular({ useSetInputAPI: true })],
  });
  const reported: (number | undefined)[] = [];
  const fixture = TestBed.createComponent(ContributionSelectionComponent, {
    bindings: [
      inputBinding('contributionOption', () => ({ id: 1, currency: 'EUR', ...option })),
      inputBinding('existingContribution', () =>
        existing === undefined ? undefined : { contributionOptionId: 1, executedSalesPriceBrutto: existing },
      ),
      outputBinding<number | undefined>('qzAmountChanged', (amount) => reported.push(amount)),
    ],
  });
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const texts = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return {
    reported,
    element,
    texts,
    selectedAmount: () => fixture.componentInstance.selectedAmount(),
    // The exact match matters because '€5' would otherwise also find '€50'.
    tap: (name: string) => page.getByRole('button', { name, exact: true }).click(),
  };
}

describe('ContributionSelectionComponent', () => {
  it('offers amounts, nothing and a free amount, and tells what is tapped', async () => {
    const { reported, texts, tap, selectedAmount } = await show({
      ...threeAmounts,
      amountsStartAtZero: true,
    });
    expect(texts('button')).toEqual(['€0', '€10', '€20', '€50', FREE]);
    // Three amounts are no single one, so nothing is preselected and nothing reported.
    expect(reported).toEqual([]);

    await tap('€20');
    expect(texts('[aria-pressed=true]')).toEqual(['€20']);
    await tap(FREE);
    // The second tap comes after an amount may have been entered.
    await tap(FREE);
    expect(texts('[aria-pressed=true]')).toEqual([FREE]);
    // Switching to the free amount reports undefined once. The second tap returns early, which is
    // why only one undefined stands in the final list of reports.
    expect(selectedAmount()).toBe(undefined);

    await page.getByRole('spinbutton').click({ force: true });
    await userEvent.keyboard('35');
    await waitUntil(() => reported.at(-1) === 35);
    await tap('€0');
    // Tapping €0 leaves the free amount and reports 0 as a choice like any other. The list holds
    // 35 but no 3, so the digits typed on the way are not reported singly.
    expect(reported).toEqual([20, undefined, 35, 0]);
  });

  // A cart amount that is on offer presses its button, and one that isn't, such as 25 among 10, 20
  // and 50, presses the free one. With an empty cart the amount stays at its default of 0 and no
  // button is pressed, unless a single amount is offered: that one is chosen and reported straight
  // away.
  it.each([
    { cart: 'of 20', option: threeAmounts, existing: 20, pressed: ['€20'], amount: 20, reports: [] },
    { cart: 'of a free 25', option: threeAmounts, existing: 25, pressed: [FREE], amount: 25, reports: [] },
    { cart: 'of nothing', option: threeAmounts, pressed: [], amount: 0, reports: [] },
    {
      cart: 'of nothing, with one amount on offer',
      option: { inputType: 'BUTTON', amounts: amounts(30) } as const,
      pressed: ['€30'],
      amount: 30,
      reports: [30],
    },
    {
      cart: 'of a free 25, with no amounts on offer',
      option: { inputType: 'BUTTON', customAmount: true } as const,
      existing: 25,
      pressed: [FREE],
      amount: 25,
      reports: [],
    },
    {
      cart: 'of nothing, with one amount and no choice',
      option: { inputType: 'NO_MULTI_INPUT', amounts: amounts(30) } as const,
      pressed: ['€30'],
      amount: 30,
      reports: [30],
    },
  ])('starts from a cart $cart', async ({ option, existing, pressed, amount, reports }) => {
    const { reported, selectedAmount, texts } = await show(option, existing);
    expect(texts('[aria-pressed=true]')).toEqual(pressed);
    expect(selectedAmount()).toBe(amount);
    expect(reported).toEqual(reports);
  });

  // Both clicks count as one tap. With 30 in the cart and no button for 0, the first click reports
  // 0 and the second is dropped, so 30 isn't put back. Without a cart the single amount is
  // reported on start and once more by the tap, hence [30, 30]. Where 0 has its own button,
  // tapping 30 again just reports 30.
  it.each([
    {
      what: 'takes an amount out of the cart',
      option: { amounts: amounts(30) },
      existing: 30,
      reports: [0],
      pressed: [],
    },
    { what: 'chooses an amount', option: { amounts: amounts(30, 50) }, reports: [30], pressed: ['€30'] },
    {
      what: 'keeps an amount that is in no cart',
      option: { amounts: amounts(30) },
      reports: [30, 30],
      pressed: ['€30'],
    },
    {
      what: 'takes an amount without a choice out of the cart',
      option: { inputType: 'NO_MULTI_INPUT' as const, amounts: amounts(30) },
      existing: 30,
      reports: [0],
      pressed: [],
    },
    {
      what: 'leaves an amount to the button for 0',
      option: { amounts: amounts(30), amountsStartAtZero: true },
      existing: 30,
      reports: [30],
      pressed: ['€30'],
    },
  ])('$what with a double tap', async ({ option, existing, reports, pressed }) => {
    const { element, reported, texts } = await show({ inputType: 'BUTTON', ...option }, existing);
    const button = [...element.querySelectorAll('button')].find(({ textContent }) =>
      textContent.includes('30'),
    )!;
    // Native clicks follow each other at once, which keeps them within the time of a double tap.
    // Their handlers have run when click returns, so the reports can be read directly, while the
    // pressed state has to be polled until it is rendered.
    button.click();
    button.click();
    expect(reported).toEqual(reports);
    await expect.poll(() => texts('[aria-pressed=true]')).toEqual(pressed);
  });

  it('shows and tells again the free amount in the cart', async () => {
    const { reported, texts } = await show(threeAmounts, 25);
    expect(texts('qz-currency-number-input span')).toEqual(['€25']);
    // Restoring a cart amount emits nothing by itself; the report of 25 arrives later, hence the
    // wait.
    await waitUntil(() => reported.length);
    expect(reported).toEqual([25]);
  });

  // The step with snapping is the gap between the first two amounts, 10 - 5 = 5, so one key press
  // leads from 5 to 10. Without snapping the step is 1, which leads to 6.
  it.each([
    { inputType: 'SLIDER_STEPS', next: 10 },
    { inputType: 'SLIDER_STEPLESS', next: 6 },
  ] as const)('slides from the first to the last amount with $inputType', async ({ inputType, next }) => {
    const { element, reported, texts } = await show({ inputType, amounts: amounts(5, 10, 15, 20) });
    expect(texts('ion-range span')).toEqual(['€5', '€20']);
    const range = element.querySelector('ion-range')!;
    // The knob lives in the shadow root of ion-range and may not be there yet. It needs the focus
    // for the arrow key to reach it.
    await waitUntil(() => range.shadowRoot?.querySelector('[role=slider]'));
    range.shadowRoot!.querySelector<HTMLElement>('[role=slider]')!.focus();
    await userEvent.keyboard('{ArrowRight}');
    expect(reported).toEqual([next]);
    expect(texts('strong')).toEqual([`€${next}`]);
  });

  // The slider runs from 5 to 10, so 0 can't be reached by sliding and needs a button. Once the
  // amount is 0, that button goes away.
  it('takes an amount back that the slider has no end for', async () => {
    const { reported, texts, tap } = await show({ inputType: 'SLIDER_STEPS', amounts: amounts(5, 10) }, 10);
    await tap('button.remove');
    expect(reported).toEqual([0]);
    expect(texts('strong')).toEqual(['€0']);
    await expect.element(page.getByRole('button')).not.toBeInTheDocument();
  });

  // A slider needs a second amount for its range, so a single one falls back to a button and is
  // preselected.
  it('has nothing to slide with a single amount', async () => {
    const { reported, texts } = await show({ inputType: 'SLIDER_STEPS', amounts: amounts(5) });
    expect(texts('ion-range')).toEqual([]);
    expect(texts('[aria-pressed=true]')).toEqual(['€5']);
    expect(reported).toEqual([5]);
  });
});
