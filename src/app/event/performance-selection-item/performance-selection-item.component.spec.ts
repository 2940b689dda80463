/*
 * Renders a selectable date for three combinations of its flags and checks the text, the element
 * at the end of the row and whether a tap emits. The inputs are bound by name from the table, so a
 * key other than end must be the name of an input. Device and venue are in different zones here
 * too.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { expect, it, vi } from 'vitest';
import type { Performance } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { PerformanceSelectionItemComponent } from './performance-selection-item.component';

/**
 * The first promotion has a tag, which is shown in place of its label; the second has none and
 * shows the label.
 */
const performance = {
  date: '2099-05-12T17:30:00Z',
  seatState: 'ENOUGH',
  promotions: [
    { id: 1, tagLabel: 'U27', promotionLabel: 'Under 27' },
    { id: 2, promotionLabel: 'For two' },
  ],
} as Performance;

it.each([
  { performanceBookable: true, eventPurchaseable: true, externalEvent: false, end: 'qz-seat-state-icon' },
  { performanceBookable: true, eventPurchaseable: false, externalEvent: true, end: 'ion-button' },
  { performanceBookable: false, eventPurchaseable: true, externalEvent: false, end: undefined },
])('ends with $end, and can be tapped: $performanceBookable', async ({ end, ...state }) => {
  Settings.defaultLocale = 'en-GB';
  Settings.defaultZone = 'Europe/Vienna';
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const book = vi.fn();
  const fixture = TestBed.createComponent(PerformanceSelectionItemComponent, {
    bindings: [
      inputBinding('performance', () => performance),
      inputBinding('timeZoneId', () => 'Europe/London'),
      ...Object.entries(state).map(([name, value]) => inputBinding(name, () => value)),
      outputBinding('book', book),
    ],
  });
  await fixture.whenStable();
  const item = (fixture.nativeElement as HTMLElement).querySelector('ion-item')!;
  const lines = [...item.querySelectorAll('strong, p')].map((line) => line.textContent.trim());
  // 17:30 UTC is 18:30 in London in May, and would be 19:30 by the clock of the device.
  expect(lines).toEqual(['12/05/2099\u00a0|\u00a018:30 BST', 'U27,', 'For two']);
  // Where the slot is empty the optional chain gives undefined, which matches the row that expects
  // nothing at the end.
  expect(item.querySelector('[slot=end]')?.localName).toBe(end);

  item.click();
  // The click is made in every case, so the last row proves that a date that cannot be booked
  // stays silent.
  expect(book).toHaveBeenCalledTimes(state.performanceBookable ? 1 : 0);
});
