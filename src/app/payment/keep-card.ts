import { DestroyRef, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { isRefusal } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { CreditCard } from '@app/core/records';
import { showToast } from '@app/store/overlays/toast.actions';
import { CreditCardProvider } from './credit-card.provider';

/**
 * Keeps a new card in the account behind the loading overlay, and tells the outcome. What has got lost on the way can
 * be sent again as it is, so that nobody types a card twice. Undefined when the card isn't kept.
 */
export function injectKeepCard() {
  const destroyRef = inject(DestroyRef);
  const store = inject(Store);
  const alerts = inject(AlertService);
  const loadingProvider = inject(LoadingProvider);
  const creditCardProvider = inject(CreditCardProvider);

  const tell = (outcome: 'success' | 'error') =>
    store.dispatch(showToast(`user.payment.toast.${outcome}`, { duration: 2000 }));

  return async function keep(card: Partial<CreditCard>): Promise<CreditCard | undefined> {
    try {
      const kept = await firstValueFrom(creditCardProvider.addCreditCard$(card));
      tell('success');
      return kept;
    } catch (error) {
      if (isRefusal(error) || destroyRef.destroyed) {
        tell('error');
        return undefined;
      }
    }
    // It would cover the question.
    await loadingProvider.dismiss();
    const wantsToSendAgain = await alerts.confirm({
      subHeader: 'user.payment.toast.error',
      no: 'button.cancel',
      yes: 'button.retry',
      // A tap beside the question would cost the card.
      backdropDismiss: false,
    });
    if (!wantsToSendAgain) return undefined;
    void loadingProvider.present();
    return keep(card);
  };
}
