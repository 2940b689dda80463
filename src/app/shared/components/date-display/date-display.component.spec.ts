/*
 * Checks the text that the date component draws for a user whose clock is set to Vienna, and that
 * a lost or unreadable date doesn't wipe the previous one. One helper renders the component and
 * hands back a function for changing its inputs later.
 */
import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it } from 'vitest';
import { DateDisplayComponent } from './date-display.component';

describe('DateDisplayComponent', () => {
  beforeEach(() => {
    Settings.defaultZone = 'Europe/Vienna';
    Settings.defaultLocale = 'en-GB';
  });

  async function render(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(DateDisplayComponent);
    // Sets just the inputs named in `changes`, so those from earlier calls stay in force.
    const show = async (changes: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
      await fixture.whenStable();
      return (fixture.nativeElement as HTMLElement).innerText;
    };
    return { text: await show(inputs), show };
  }

  const date = '2025-06-07T17:30:00Z';
  const timeZoneId = 'Europe/Vienna';

  // 17:30 UTC is 19:30 in Vienna in June. London's clock differs from the user's, which brings in
  // "BST".
  it.each([
    { inputs: { date, timeZoneId }, expected: 'Sat' },
    { inputs: { date, timeZoneId: 'Europe/London' }, expected: 'Sat BST' },
    { inputs: { date, timeZoneId: 'Europe/London', hideTimeZoneInfo: true }, expected: 'Sat' },
    {
      inputs: { date, timeZoneId, format: 'EEE, d LLL, t', lineBreak: true },
      expected: 'Sat,\n7 Jun,\n19:30',
    },
    { inputs: { date: 'soon' }, expected: '' },
  ])('shows $inputs to someone in Vienna as "$expected"', async ({ inputs, expected }) => {
    expect((await render(inputs)).text).toBe(expected);
  });

  it('keeps the last date while there is no other', async () => {
    const { show } = await render({ date, timeZoneId });

    expect(await show({ date: undefined })).toBe('Sat');
    expect(await show({ date: 'soon' })).toBe('Sat');
    // A readable date replaces the kept one.
    expect(await show({ date: '2025-06-08T17:30:00Z' })).toBe('Sun');
  });
});
