/*
 * Runs one table of choice and permission pairs through the decision, once for each of the two
 * platforms. A missing choice is expected to give the same as UNKNOWN.
 */
import type { PermissionState } from '@capacitor/core';
import { expect, it } from 'vitest';
import type { PushSetting } from '@app/core/records';
import { decidePushSetup } from './decide-push-setup';

// The columns differ only where a stored answer meets a permission that is open again: ALLOWED
// with "prompt" is "keep" on iOS but "deny" on Android. "prompt-with-rationale" has to count like
// "prompt".
it.each<{ choice?: PushSetting; permission: PermissionState; ios: string; android: string }>([
  { choice: 'UNKNOWN', permission: 'granted', ios: 'allow', android: 'allow' },
  { choice: 'UNKNOWN', permission: 'prompt', ios: 'ask', android: 'ask' },
  { choice: 'UNKNOWN', permission: 'denied', ios: 'ask', android: 'ask' },
  { choice: 'ALLOWED', permission: 'granted', ios: 'allow', android: 'allow' },
  { choice: 'ALLOWED', permission: 'prompt', ios: 'keep', android: 'deny' },
  { choice: 'ALLOWED', permission: 'prompt-with-rationale', ios: 'keep', android: 'deny' },
  { choice: 'ALLOWED', permission: 'denied', ios: 'deny', android: 'deny' },
  { choice: 'DENIED', permission: 'granted', ios: 'keep', android: 'keep' },
  { choice: 'DENIED', permission: 'prompt', ios: 'keep', android: 'deny' },
  { choice: undefined, permission: 'granted', ios: 'allow', android: 'allow' },
  { choice: undefined, permission: 'denied', ios: 'ask', android: 'ask' },
])('choice $choice, permission $permission', ({ choice, permission, ios, android }) => {
  expect(decidePushSetup(choice, permission, 'ios')).toBe(ios);
  expect(decidePushSetup(choice, permission, 'android')).toBe(android);
});
