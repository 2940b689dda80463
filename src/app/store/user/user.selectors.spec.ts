import { expect, it } from 'vitest';
import type { PushSetting } from '@app/core/records';
import { initialUserState } from './user.reducer';
import { UserSelectors } from './user.selectors';

it.each<{ pushSetting?: PushSetting; ios: boolean; android: boolean }>([
  { pushSetting: 'ALLOWED', ios: true, android: true },
  { pushSetting: 'UNKNOWN', ios: false, android: true },
  { pushSetting: 'DENIED', ios: false, android: false },
  { pushSetting: undefined, ios: false, android: true },
])('reads the push setting $pushSetting by the rules of the platform', ({ pushSetting, ios, android }) => {
  const state = { user: { ...initialUserState, device: pushSetting && { pushSetting } } };

  expect(UserSelectors.selectPushSetting('ios')(state)).toBe(ios);
  expect(UserSelectors.selectPushSetting('android')(state)).toBe(android);
  expect(UserSelectors.selectPushSetting('web')(state)).toBeUndefined();
});
