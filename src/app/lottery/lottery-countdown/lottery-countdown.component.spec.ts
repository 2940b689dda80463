/*
 * Checks the text of the countdown on a fake clock, for single due dates and while time passes.
 * The clock has to be set before the component is created, as the time left is counted from it.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { LotteryCountdownComponent } from './lottery-countdown.component';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2031-03-01T12:00:00Z') });
  TestBed.configureTestingModule({ providers: [provideTestApp({ lang: 'en' })] });
  TestBed.inject(TranslateService).setTranslation('en', {
    'lottery-cart': { countdown: { minutes: '{{minutes}} min {{seconds}} s', seconds: '{{seconds}} s' } },
  });
});

function show() {
  const fixture = TestBed.createComponent(LotteryCountdownComponent);
  const text = () => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).innerText.trim();
  };
  return {
    text,
    setDueDate: (paymentDueDate?: string) => fixture.componentRef.setInput('preOrder', { paymentDueDate }),
  };
}

// Hours are not split off, so three of them read as 180 minutes. Below one minute the text changes
// to seconds alone, and a past or missing date leaves nothing.
it.each([
  ['2031-03-01T12:30:05Z', '30 min 5 s'],
  ['2031-03-01T15:00:00Z', '180 min 0 s'],
  ['2031-03-01T12:00:59Z', '59 s'],
  ['2031-03-01T11:59:59Z', ''],
  [undefined, ''],
])('with a payment due at %s it says "%s"', (dueDate, expected) => {
  const { text, setDueDate } = show();
  setDueDate(dueDate);
  expect(text()).toBe(expected);
});

// At first 61.5 seconds are left, shown as 1 min 1 s. Two seconds later it is 59.5, and after
// another minute the date is half a second past. The clock then stands at 12:01:02, a full minute
// before the new due date.
it('ends with the time, and begins anew with another due date', () => {
  const { text, setDueDate } = show();
  setDueDate('2031-03-01T12:01:01.500Z');
  expect(text()).toBe('1 min 1 s');
  vi.advanceTimersByTime(2000);
  expect(text()).toBe('59 s');
  vi.advanceTimersByTime(60_000);
  expect(text()).toBe('');

  setDueDate('2031-03-01T12:02:02Z');
  expect(text()).toBe('1 min 0 s');
});
