/*
 * Checks what `Api` makes of unusual answers and of a network that changes under a call. Each test
 * subscribes first, because a call is made only then, and afterwards answers it through Angular's
 * `HttpTestingController`. Results are collected in arrays, so a missing or a doubled one shows up
 * as well as a wrong one.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { NetworkPort } from '@app/core/platform/network.port';
import { provideTestApp } from '@testing/app';
import type { CallOptions } from './api';
import { Api, EMPTY_PAGE } from './api';

// An empty body fails unless `empty` names a substitute or `unread` says that the content doesn't
// matter. Even then a web page is no answer, also when a line break comes before its doctype.
it.each<{ body?: string; options: CallOptions; outcome: 'answered' | 'failed' }>([
  { options: {}, outcome: 'failed' },
  { options: { empty: null }, outcome: 'answered' },
  { options: { unread: true }, outcome: 'answered' },
  { body: 'Done.', options: { unread: true }, outcome: 'answered' },
  { body: '\n<!DOCTYPE html><h1>Back soon</h1>', options: { unread: true }, outcome: 'failed' },
])('takes $body for an answer only where one is expected: $options', ({ body, options, outcome }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const outcomes: string[] = [];
  TestBed.inject(Api)
    .get('/record', options)
    .subscribe({ next: () => outcomes.push('answered'), error: () => outcomes.push('failed') });

  const call = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/record'));
  expect(call.request.timeout, 'no call waits for ever').toBeGreaterThan(0);
  // Rows without a body are answered with null, which is how Angular delivers an empty one.
  call.flush(body ?? null);
  expect(outcomes).toEqual([outcome]);
});

// Back ends may send null for the items, leave them out, or send nothing. Callers get a list in
// each of these cases and need not check for it.
it.each([
  { call: 'get', answer: { resultsCount: 0, items: null }, read: EMPTY_PAGE },
  { call: 'get', options: { empty: EMPTY_PAGE }, answer: {}, read: EMPTY_PAGE },
  { call: 'getList', answer: {}, read: { items: [] } },
  { call: 'getList', answer: null, read: { items: [] } },
] as const)('reads $answer as an empty list: $call', ({ call, answer, read, ...row }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const answers: unknown[] = [];
  const api = TestBed.inject(Api);
  // Only one row has options, so the others pass an empty object.
  api[call]('/records', 'options' in row ? row.options : {}).subscribe((each: unknown) => answers.push(each));

  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.endsWith('/records'))
    .flush(answer);
  expect(answers).toEqual([read]);
});

// Repeating a question is harmless, but a change might be carried out twice. GET counts as a
// question and POST as a change, unless `changes` says otherwise.
it.each<{ name: string; call: (api: Api) => Observable<unknown>; calls: number }>([
  { name: 'a question', call: (api) => api.get('/record'), calls: 2 },
  { name: 'a question that is posted', call: (api) => api.post('/record', {}, { changes: false }), calls: 2 },
  { name: 'a change', call: (api) => api.post('/record', {}), calls: 1 },
  { name: 'a change by GET', call: (api) => api.get('/record', { changes: true }), calls: 1 },
])('makes $name that hangs in a network $calls times when another one comes', ({ call, calls }) => {
  const backOnline$ = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: NetworkPort, useValue: { backOnline$ } }],
  });
  const answers: unknown[] = [];
  call(TestBed.inject(Api)).subscribe((answer) => answers.push(answer));
  // Signals the new network while the first request is still unanswered.
  backOnline$.next();

  // `match` also returns requests that were cancelled meanwhile, so the count covers the abandoned
  // one: 2 for a question, 1 for a change.
  const requests = TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith('/record'));
  expect(requests).toHaveLength(calls);
  // The latest request is the one still waited for; answering a cancelled one would throw.
  requests.at(-1)?.flush({ id: 1 });
  // Another signal after the answer must leave the result at a single one.
  backOnline$.next();
  expect(answers).toEqual([{ id: 1 }]);
});
