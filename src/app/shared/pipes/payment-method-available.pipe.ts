/*
 * Tells whether at least one of the payment options on offer has the given type; an absent or an
 * empty list gives false.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import type { PaymentProcessingOption, PaymentProcessingType } from '@app/core/records';

@Pipe({ name: 'paymentMethodAvailable' })
export class PaymentMethodAvailablePipe implements PipeTransform {
  transform(
    options: readonly PaymentProcessingOption[] | null | undefined,
    type: PaymentProcessingType,
  ): boolean {
    return options?.some((option) => option.type === type) ?? false;
  }
}
