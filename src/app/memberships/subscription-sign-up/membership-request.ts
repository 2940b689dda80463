import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { apiErrorOf, ErrorProvider, isRefusal } from '@app/core/errors/error.provider';
import { AlertService } from '@app/core/overlays/alert.service';
import type { SubscriptionRequest, UserSubscription } from '@app/core/records';
import { ErrorContext } from '@app/core/records';
import { SubscriptionProvider } from '../subscription.provider';

/** What the back end has said to a request: it looks into it, or it has refused it for the named reason. */
export type RequestAnswer = { subscription: UserSubscription | null } | { refusal: string };

/**
 * Hands in the proof of somebody's right to a membership. What has got lost on the way can be sent again as it is, so
 * that nobody takes the same photos twice. The answer is undefined when the customer gives up.
 */
export function injectRequestMembership() {
  const destroyRef = inject(DestroyRef);
  const alerts = inject(AlertService);
  const errorProvider = inject(ErrorProvider);
  const subscriptionProvider = inject(SubscriptionProvider);

  return async (request: Omit<SubscriptionRequest, 'channelKey'>): Promise<RequestAnswer | undefined> => {
    const answer$ = subscriptionProvider
      .addSubscriptionMembership$(request)
      .pipe(takeUntilDestroyed(destroyRef));
    while (!destroyRef.destroyed) {
      try {
        const subscription = await firstValueFrom(answer$, { defaultValue: undefined });
        return subscription === undefined ? undefined : { subscription };
      } catch (error) {
        const subHeader = errorProvider.getErrorMessage(error, ErrorContext.SUBSCRIPTION);
        if (isRefusal(error)) {
          await alerts.ask({ subHeader, buttons: ['Ok'] });
          return { refusal: apiErrorOf(error).errorStatusLabel! };
        }
        const wantsToSendAgain = await alerts.confirm({
          subHeader,
          no: 'button.cancel',
          yes: 'subscription.signup.state.FAILED.cta.tryagain',
          // A tap beside the question would cost the photos.
          backdropDismiss: false,
        });
        if (!wantsToSendAgain) return undefined;
      }
    }
    return undefined;
  };
}
