import type { Signal } from '@angular/core';
import { inject, signal } from '@angular/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Wallet } from '@app/core/platform/wallet.port';
import { WalletPort } from '@app/core/platform/wallet.port';

/** Whether the phone's wallet can pay right now. Undefined until the phone has answered. */
export function injectWalletAvailable(wallet: Wallet): Signal<boolean | undefined> {
  const { merchantIdentifier } = inject(SALESCHANNEL_CONFIG)().payment;
  const wallets = inject(WalletPort);
  // Apple pays only to a registered merchant.
  if (wallet === 'ApplePay' && !merchantIdentifier) return signal(false);
  const isAvailable = signal<boolean | undefined>(undefined);
  void wallets.isAvailable(wallet).then((answer) => isAvailable.set(answer));
  return isAvailable;
}
