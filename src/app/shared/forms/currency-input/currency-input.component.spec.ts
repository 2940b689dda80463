/*
 * Types into the real component by keyboard, by composed text and by synthetic events, and
 * compares what is shown with what is reported. `show` binds the inputs and collects the reported
 * amounts; its helpers read the page and move the clock. Since reports are delayed, the tests
 * check both the moment before one is due and the moment it arrives.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type {} from '@vitest/browser-playwright';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { CurrencyInputComponent } from './currency-input.component';

describe('CurrencyInputComponent', () => {
  // These are what the RxJS `timer` behind the delay runs on. `setTimeout` stays real, so that
  // code waiting on it outside the component isn't held up.
  beforeEach(() => vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] }));
  afterEach(() => vi.useRealTimers());

  async function show(inputs: { initialAmount?: number; minAmount?: number; maxAmount?: number } = {}) {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const clear = new Subject<void>();
    const reported: number[] = [];
    const focused = vi.fn();
    const fixture = TestBed.createComponent(CurrencyInputComponent, {
      bindings: [
        inputBinding('currency', () => 'EUR'),
        inputBinding('placeholder', () => 'Any amount'),
        inputBinding('clearInputEvent', () => clear),
        ...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)),
        outputBinding<number>('qzAmountChanged', (amount) => reported.push(amount)),
        outputBinding('focused', focused),
      ],
    });
    const element = fixture.nativeElement as HTMLElement;
    document.body.append(element);
    await fixture.whenStable();
    return {
      clear,
      focused,
      tap: () => page.elementLocator(element.querySelector('span')!).click(),
      amount: () => element.querySelector('span')!.textContent,
      notes: () => element.querySelector('.notes')!.textContent.trim(),
      input: element.querySelector('input')!,
      // Waiting for stability first passes the latest amount on to the debounce, so its delay
      // begins before the clock moves. The array returned is the live one and holds all reports so
      // far.
      reportedAfter: async (milliseconds: number) => {
        await fixture.whenStable();
        vi.advanceTimersByTime(milliseconds);
        return reported;
      },
    };
  }

  // A digit beyond the maximum is never stored: 150 with a maximum of 100 stays at 15, and
  // Backspace then removes the 5 and the note. Deleting the last digit leaves a 0 that is
  // reported, whereas Backspace in an untouched field changes nothing and reports nothing.
  it.each([
    { keys: '125', shown: '€125', reports: [125] },
    { keys: '150', maxAmount: 100, shown: '€15', reports: [15], note: 'currency-input.max-amount' },
    { keys: '150{Backspace}', maxAmount: 100, shown: '€1', reports: [1] },
    { keys: '1234567890123', shown: '€123,456,789,012', reports: [123_456_789_012] },
    { keys: '-1e.,a5', shown: '€15', reports: [15] },
    { keys: '12{Backspace}3', shown: '€13', reports: [13] },
    { keys: '{Backspace}', shown: '€0', reports: [] },
    { keys: '7{Backspace}{Backspace}', shown: '€0', reports: [0] },
    { keys: '7{Backspace}5', shown: '€5', reports: [5] },
    { keys: '3', minAmount: 5, shown: '€3', reports: [3], note: 'currency-input.min-amount' },
  ])('turns the keys $keys into $shown', async ({ keys, shown, reports, note = '', ...limits }) => {
    const { amount, focused, input, notes, reportedAfter, tap } = await show(limits);
    expect(amount()).toBe('Any amount');

    await tap();
    expect(focused).toHaveBeenCalledOnce();
    await userEvent.keyboard(keys);

    // The reports are due 500 ms after the last key, so a burst of keys yields one report with the
    // final amount.
    expect(await reportedAfter(499)).toEqual([]);
    expect(await reportedAfter(1)).toEqual(reports);
    expect(amount()).toBe(shown);
    expect(notes()).toBe(note);
    // The field is emptied after every insertion; the digits live only in the component.
    expect(input.value).toBe('');
  });

  it('reads phone keyboards, which compose text instead of pressing keys', async () => {
    const { amount, input, reportedAfter, tap } = await show();
    await tap();
    // Text is accepted one digit at a time, so `57` is refused as a whole and the amount stays 42.
    for (const text of ['4', '2', '57']) {
      await cdp().send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
    }
    expect(await reportedAfter(500)).toEqual([42]);

    input.dispatchEvent(new InputEvent('input', { inputType: 'deleteContentBackward' }));
    expect(await reportedAfter(500)).toEqual([42, 4]);
    expect(amount()).toBe('€4');
  });

  it('reports the amount at once when the field is left', async () => {
    const { input, reportedAfter, tap } = await show();
    await tap();
    await userEvent.keyboard('42');
    expect(await reportedAfter(0)).toEqual([]);
    // Leaving the field ends the delay early. The last check shows that the same amount isn't
    // reported again when the 500 ms are over.
    input.blur();
    expect(await reportedAfter(0)).toEqual([42]);
    expect(await reportedAfter(500)).toEqual([42]);
  });

  // The cancelled key keeps the browser from also sending a deleting `input` event, which would
  // remove a second digit.
  it('leaves nothing to delete after a key has deleted a digit', async () => {
    const { input } = await show();
    const key = new KeyboardEvent('keydown', { key: 'Backspace', cancelable: true });
    input.dispatchEvent(key);
    expect(key.defaultPrevented).toBe(true);
  });

  // An initial 0 is shown but not stored as typed digits, so there is no amount to report. The 20
  // is stored and reported without any key being pressed.
  it.each([
    { initialAmount: 0, shown: '€0', reports: [] },
    { initialAmount: 20, shown: '€20', reports: [20] },
  ])('starts with $initialAmount', async ({ initialAmount, shown, reports }) => {
    const { amount, reportedAfter } = await show({ initialAmount });
    expect(amount()).toBe(shown);
    expect(await reportedAfter(5000)).toEqual(reports);
  });

  it('closes when it is cleared, and opens again', async () => {
    const { amount, clear, focused, reportedAfter, tap } = await show();
    await tap();
    await userEvent.keyboard('5');
    // Clearing replaces the pending 5 with an undefined amount, which is filtered out. The field
    // is marked inactive before it loses focus, so leaving it doesn't trigger a report either.
    clear.next();
    expect(await reportedAfter(500)).toEqual([]);
    expect(amount()).toBe('Any amount');

    await tap();
    expect(focused).toHaveBeenCalledTimes(2);
    await userEvent.keyboard('6');
    expect(await reportedAfter(500)).toEqual([6]);
  });
});
