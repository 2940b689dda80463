import type { Action } from '@ngrx/store';
import { CartType } from '@app/core/records';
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
    eventInfo?.basicEventInfo?.type === 'SUBSCRIPTION'
      ? RouterActions.navigate(['finishedorder-subscription', eventInfo.id], THANKS)
      : RouterActions.navigate(['finishedorder'], { ...THANKS, queryParams }),
  ];
}

/** Tickets that can't be paid any more are chosen anew. A package is paid on the page where it is put together. */
export const leadsBack = ({ progressResponse, paymentInfo }: EndedOrder): boolean =>
  !progressResponse.finished &&
  !progressResponse.retry &&
  paymentInfo.reservation.bookingType !== CartType.PACKAGE;
