import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { Subscription } from '@app/core/records';

/** The memberships that people can get by themselves, in the app or on a page outside. */
@Pipe({ name: 'filterSubscriptionsByActivationPossible' })
export class FilterSubscriptionsByActivationPossiblePipe implements PipeTransform {
  transform<T extends Subscription>(subscriptions: readonly T[] | null | undefined): T[] {
    return (subscriptions ?? []).filter(
      ({ activationPossible, externalSignUpLink }) => activationPossible || externalSignUpLink,
    );
  }
}
