import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { provideTestApp } from '@testing/app';
import type { CallOptions } from './api';
import { Api } from './api';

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
  expect(call.request.timeout, 'no call waits for ever').toBeGreaterThan(0);
  call.flush(null);
  expect(outcomes).toEqual([outcome]);
});

it('reads a page that lacks its list as an empty one', () => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const answers: unknown[] = [];
  TestBed.inject(Api)
    .get('/records')
    .subscribe((answer) => answers.push(answer));

  const page = { resultsCount: 0, totalCount: 0 };
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/records'))
    .flush({ ...page, items: null });
  expect(answers).toEqual([{ ...page, items: [] }]);
});
