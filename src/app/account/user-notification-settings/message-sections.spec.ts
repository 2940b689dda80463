/*
 * Checks which toggles are offered, and in which state, by drawing each section as a short text,
 * so that one comparison covers a whole case. Settings and configuration may each be left out,
 * which puts the defaults of `messageSections` to the test.
 */
import { expect, it } from 'vitest';
import type { SettingsPagesConfig } from '@app/core/config/saleschannel-config';
import type { PrivacySettings } from '@app/core/records';
import { messageSections } from './message-sections';

/**
 * Locks the marketing toggles that are off for as long as `allowTracking` isn't set.
 */
const NEEDS_TRACKING = { marketingNeedsTrackingApproval: true };

/** One text a section; "x" is on, "o" is off, and a "!" means that the toggle can't be moved. */
const draw = (...args: Parameters<typeof messageSections>) =>
  messageSections(...args).map(({ kind, asksForTracking, toggles }) =>
    [
      kind.replace('Messages', asksForTracking ? '?' : ''),
      ...toggles.map(
        ({ channel, value, disabled }) => channel + (value ? ' x' : ' o') + (disabled ? '!' : ''),
      ),
    ].join(', '),
  );

// In 'marketing?, email o!, push x' the consent is missing: the e-mail toggle is off and locked,
// while push is on and can still be switched off. With the consent, both "?" and "!" are gone. In
// the last case the operational section loses both toggles and vanishes as a whole, and
// `hideTracking` takes away the "?" but not the locks.
it.each<{
  when: string;
  expected: string[];
  settings?: Partial<PrivacySettings>;
  config?: SettingsPagesConfig;
}>([
  {
    when: 'nothing is known',
    expected: ['operational, email x!, push o', 'service, email o, push o', 'marketing, email o, push o'],
  },
  {
    when: 'tracking is missing: what is on can still go off',
    settings: { marketingMessagesSettingPush: true },
    config: { notifications: NEEDS_TRACKING },
    expected: ['operational, email x!, push o', 'service, email o, push o', 'marketing?, email o!, push x'],
  },
  {
    when: 'tracking is allowed',
    settings: { allowTracking: true, serviceMessagesSettingMail: true },
    config: { notifications: NEEDS_TRACKING },
    expected: ['operational, email x!, push o', 'service, email x, push o', 'marketing, email o, push o'],
  },
  {
    when: 'the edition hides toggles, and tracking itself',
    config: {
      notifications: {
        ...NEEDS_TRACKING,
        hideOperationalMessagesSettingMail: true,
        hideOperationalMessagesSettingPush: true,
        hideServiceMessagesSettingMail: true,
      },
      privacy: { hideTracking: true },
    },
    expected: ['service, push o', 'marketing, email o!, push o!'],
  },
])('offers the messages when $when', ({ settings, config, expected }) => {
  expect(draw(settings, config)).toEqual(expected);
});
