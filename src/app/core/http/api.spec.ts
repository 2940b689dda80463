import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import type { CallOptions } from './api';
import { ANSWER_TIMEOUT_MS, Api } from './api';

it.each<{ options: CallOptions; outcome: 'answered' | 'failed' }>([
  { options: {}, outcome: 'failed' },
  { options: { mayBeEmpty: true }, outcome: 'answered' },
  { options: { unread: true }, outcome: 'answered' },
])('takes an empty body for an answer only where one is expected: $options', ({ options, outcome }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const outcomes: string[] = [];
  TestBed.inject(Api)
    .get('/record', options)
    .subscribe({ next: () => outcomes.push('answered'), error: () => outcomes.push('failed') });

  const call = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/record'));
  call.flush(null);
  expect(outcomes).toEqual([outcome]);
});

it('waits for no answer for ever', () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fail = vi.fn();
  TestBed.inject(Api).get('/record').subscribe({ error: fail });
  vi.advanceTimersByTime(ANSWER_TIMEOUT_MS);
  expect(fail).toHaveBeenCalledOnce();
});
