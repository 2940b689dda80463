import type { PrivacySettings } from '@app/core/records';

/** Alerts are marketing messages: the user has agreed to them, and to at least one way that they take. */
export function hasAlertConsent(settings: Partial<PrivacySettings> = {}): boolean {
  const { allowTracking, marketingMessagesSettingMail, marketingMessagesSettingPush } = settings;
  return !!allowTracking && (!!marketingMessagesSettingMail || !!marketingMessagesSettingPush);
}
