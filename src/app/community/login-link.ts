import type { DeepLinkData, User } from '@app/core/records';

/** What this device remembers of the login link that it has asked for. */
export interface RequestedLink {
  clientToken?: string;
  email?: string;
}

/**
 * Anybody can send a login link. It signs in without a question only when this device has requested it and nobody else
 * is signed in, or when the user has agreed to it. It is ignored when its owner is signed in already.
 */
export function judgeLoginLink(
  { clientToken, email, isAgreed }: Pick<DeepLinkData, 'clientToken' | 'email' | 'isAgreed'>,
  requested: RequestedLink,
  user?: User,
): 'follow' | 'ignore' | 'unrequested' | 'other-account' {
  if (user?.authenticated) return isSameAddress(email, user.email) ? 'ignore' : 'other-account';
  const isRequested = clientToken === requested.clientToken && isSameAddress(email, requested.email);
  return isAgreed || (clientToken && isRequested) ? 'follow' : 'unrequested';
}

function isSameAddress(one?: string, other?: string): boolean {
  return !!one && one.trim().toLowerCase() === other?.trim().toLowerCase();
}
