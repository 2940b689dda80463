import { Component, input } from '@angular/core';
import type {
  CartType,
  EventId,
  InAppBrowser,
  PaymentProcessingOption,
  PerformanceId,
  StartOrderResponse,
} from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-order-progress', template: '' })
export class OrderProgressComponent {
  readonly startOrderResponse = input.required<StartOrderResponse>();
  readonly inAppBrowser = input<InAppBrowser>();
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  readonly paymentProcessingType = input.required<PaymentProcessingOption>();
  readonly bookingType = input.required<CartType>();
}
