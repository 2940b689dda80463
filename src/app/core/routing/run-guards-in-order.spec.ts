import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { CanActivate, GuardResult, MaybeAsync } from '@angular/router';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { firstValueFrom, NEVER, of, startWith } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { runGuardsInOrder } from './run-guards-in-order';

const asked: string[] = [];
const answers: Record<string, MaybeAsync<GuardResult>> = {};

@Injectable({ providedIn: 'root' })
class SignInGuard implements CanActivate {
  canActivate() {
    asked.push('signIn');
    return answers['signIn'];
  }
}

@Injectable({ providedIn: 'root' })
class EntryGuard implements CanActivate {
  canActivate() {
    asked.push('entry');
    return answers['entry'];
  }
}

beforeEach(() => {
  asked.length = 0;
});

it.each<{ signIn: MaybeAsync<GuardResult>; entry: MaybeAsync<GuardResult>; result: boolean; ask: string[] }>([
  { signIn: Promise.resolve(true), entry: true, result: true, ask: ['signIn', 'entry'] },
  { signIn: NEVER.pipe(startWith(true)), entry: of(false), result: false, ask: ['signIn', 'entry'] },
  { signIn: Promise.resolve(false), entry: true, result: false, ask: ['signIn'] },
])('asks $ask and answers $result', async ({ signIn, entry, result, ask }) => {
  Object.assign(answers, { signIn, entry });

  const { snapshot } = TestBed.inject(Router).routerState;
  const answer = TestBed.runInInjectionContext(() =>
    runGuardsInOrder([SignInGuard, EntryGuard])(snapshot.root, snapshot),
  );

  await expect(firstValueFrom(answer as Observable<GuardResult>)).resolves.toBe(result);
  expect(asked).toEqual(ask);
});
