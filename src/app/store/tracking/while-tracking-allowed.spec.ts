import { BehaviorSubject, Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { whileTrackingAllowed } from './while-tracking-allowed';

it('drops what happens before the user agrees, for good', () => {
  const allowTracking = new BehaviorSubject<boolean | undefined>(undefined);
  const actions = new Subject<string>();
  const tracked: string[] = [];
  actions.pipe(whileTrackingAllowed(allowTracking)).subscribe((action) => tracked.push(action));

  for (const [allowed, action] of [
    [undefined, 'start'],
    [true, 'search'],
    [false, 'book'],
    [true, 'rate'],
  ] as const) {
    allowTracking.next(allowed);
    actions.next(action);
  }

  expect(tracked).toEqual(['search', 'rate']);
});
