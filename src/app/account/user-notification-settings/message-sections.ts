import type { SettingsPagesConfig } from '@app/core/config/saleschannel-config';
import type { PrivacySettings } from '@app/core/records';

export type MessageSetting =
  | Exclude<keyof PrivacySettings, 'allowTracking' | 'sendNewsletter'>
  /** Always on: the back end has no field for it. */
  | 'operationalMessagesSettingMail';

export interface MessageToggle {
  channel: 'email' | 'push';
  setting: MessageSetting;
  value: boolean;
  disabled: boolean;
}

export interface MessageSection {
  /** The section's name in the translation keys. */
  kind: 'operationalMessages' | 'serviceMessages' | 'marketingMessages';
  /** Its messages need the user's consent to tracking, which is missing. */
  asksForTracking?: boolean;
  toggles: MessageToggle[];
}

/**
 * The messages that the user can choose. An edition may need the consent to tracking for its recommendations: without
 * it they can only be switched off.
 */
export function messageSections(
  settings: Partial<PrivacySettings> = {},
  { notifications = {}, privacy = {} }: SettingsPagesConfig = {},
): MessageSection[] {
  const needsTracking = !!notifications.marketingNeedsTrackingApproval && !settings.allowTracking;

  const toggle = (setting: keyof PrivacySettings & MessageSetting, isLocked = false): MessageToggle => {
    const value = !!settings[setting];
    return {
      channel: setting.endsWith('Push') ? 'push' : 'email',
      setting,
      value,
      disabled: isLocked && !value,
    };
  };

  const sections: MessageSection[] = [
    {
      kind: 'operationalMessages',
      toggles: [
        { channel: 'email', setting: 'operationalMessagesSettingMail', value: true, disabled: true },
        toggle('operationalMessagesSettingPush'),
      ],
    },
    {
      kind: 'serviceMessages',
      toggles: [toggle('serviceMessagesSettingMail'), toggle('serviceMessagesSettingPush')],
    },
    {
      kind: 'marketingMessages',
      asksForTracking: needsTracking && !privacy.hideTracking,
      toggles: [
        toggle('marketingMessagesSettingMail', needsTracking),
        toggle('marketingMessagesSettingPush', needsTracking),
      ],
    },
  ];
  return sections
    .map((section) => ({
      ...section,
      toggles: section.toggles.filter(({ setting }) => !notifications[`hide${capitalize(setting)}`]),
    }))
    .filter(({ toggles }) => toggles.length > 0);
}

function capitalize<T extends string>(text: T): Capitalize<T> {
  return (text.charAt(0).toUpperCase() + text.slice(1)) as Capitalize<T>;
}
