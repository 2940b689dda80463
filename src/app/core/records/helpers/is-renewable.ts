import type { SubscriptionMembership } from '../subscription';

/** A membership is renewed only within the time set for that. */
export function isRenewable({
  renewable,
  promoteRenewableFrom,
  renewableTo,
}: Partial<SubscriptionMembership> = {}): boolean {
  const now = Date.now();
  return (
    renewable === true &&
    (!promoteRenewableFrom || now > Date.parse(promoteRenewableFrom)) &&
    (!renewableTo || now < Date.parse(renewableTo))
  );
}
