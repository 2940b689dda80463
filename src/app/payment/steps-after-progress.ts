import type { Action } from '@ngrx/store';
import type { PaymentInfo } from '@app/core/records';
import { CartType, isMembership } from '@app/core/records';
import { RouterActions } from '@app/store/overlays/router.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';

type EndedOrder = Omit<ReturnType<typeof PaymentActions.handleOrderProgressResponse>, 'type'>;

const THANKS = { replaceUrl: true, animated: true, animationDirection: 'forward' } as const;

/** From a finished order to the page that says thank you. */
export function stepsAfterFinish({ response, paymentInfo }: EndedOrder): Action[] {
  const { eventInfo, reservation } = paymentInfo;
  const contributionOptionIds = reservation.contributionItems?.map((item) => item.contributionOptionId);
  const queryParams = {
    eventId: eventInfo?.id,
    performanceId: eventInfo?.selectedPerformance?.id,
    contributionOptionIds: contributionOptionIds?.length ? contributionOptionIds : undefined,
  };
  return [
    PaymentActions.finished({ orderId: response.orderId!, paymentInfo }),
    isMembership(eventInfo)
      ? RouterActions.navigate(['finishedorder-subscription', eventInfo.id], THANKS)
      : RouterActions.navigate(['finishedorder'], { ...THANKS, queryParams }),
  ];
}

/** Loads the thank-you page's code. Without it, customers who have paid would still see the button that buys. */
export const loadThanks = ({ eventInfo }: PaymentInfo): Promise<unknown> =>
  isMembership(eventInfo)
    ? import('@app/orders/finished-order-subscription/finished-order-subscription-page.module')
    : import('@app/orders/finished-order/finished-order.page');

/** The tickets can't be paid any more, and have to be chosen anew. */
export const hasLostTickets = ({ progressResponse }: Pick<EndedOrder, 'progressResponse'>): boolean =>
  !progressResponse.finished && !progressResponse.retry;

/** A package is paid on the page where it is put together, which then shows its evenings. */
export const leadsBack = (order: EndedOrder): boolean =>
  hasLostTickets(order) && order.paymentInfo.reservation.bookingType !== CartType.PACKAGE;
