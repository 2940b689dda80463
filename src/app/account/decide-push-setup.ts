import type { PermissionState } from '@capacitor/core';
import type { Runtime } from '@app/core/platform/runtime';
import { PushSetting } from '@app/core/records';

/**
 * Compares the user's choice with the phone's permission, which may have changed in the phone's settings. "allow" and
 * "deny" bring the back end's device record in line with the permission.
 */
export function decidePushSetup(
  choice: PushSetting | undefined,
  permission: PermissionState,
  platform: Runtime['platform'],
): 'ask' | 'allow' | 'deny' | 'keep' {
  if (permission === 'granted') return choice === PushSetting.Denied ? 'keep' : 'allow';
  if (!choice || choice === PushSetting.Unknown) return 'ask';
  // An Android phone also takes a permission back, for example from an app that is hardly used.
  return permission === 'denied' || platform === 'android' ? 'deny' : 'keep';
}
