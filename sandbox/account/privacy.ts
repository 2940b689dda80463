/*
 * Answers with the privacy settings of an account and changes them. The merging is done by
 * changeSettings, which the profile and the registration use too.
 */
import { Hono } from 'hono';
import type { PrivacySettings } from '../../src/app/core/records/index.ts';
import type { Fields } from '../server/input.ts';
import { flag, optional, readBody } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf } from '../server/state.ts';

/** Consents and wishes about messages. Visitors have theirs as well. */
export function privacyCalls(state: State): Hono {
  return new Hono()
    .get('/user/checkprivacysettings', (c) => c.json(accountOf(state, c).user.privacySettings))
    .put('/customer/privacy', async (c) => {
      const { user } = accountOf(state, c);
      user.privacySettings = changeSettings(user.privacySettings, await readBody(c));
      return c.json(user.privacySettings);
    });
}

/** The complete settings, with those replaced that the request names. */
export function changeSettings(current: Partial<PrivacySettings> = {}, changes: Fields = {}) {
  // A copy, so that the settings passed in stay as they are until the caller stores the result.
  const settings = { ...current };
  // Goes through the settings that exist, not through the request: unknown names are ignored, and
  // a setting missing from the current ones can't be added.
  for (const name of Object.keys(settings) as (keyof PrivacySettings)[]) {
    // With ?? a false that was sent counts as an answer; only a missing one keeps the old value.
    settings[name] = optional(flag, changes, name) ?? settings[name];
  }
  return settings;
}
