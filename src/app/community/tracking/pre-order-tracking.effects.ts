/*
 * Tells Branch and CleverTap what happens to entries in a ticket lottery and to their automatic
 * payment. Apart from the list, each row uses toBothAs, which returns a builder for a given event
 * name.
 */
import type { PreOrder } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { toBoth } from './tracking-events';
import { eventTrackingParams, preOrderTrackingParams } from './tracking-records';
import type { TrackingContext, TrackingRow } from './tracking-table';
import { track } from './tracking-table';

export const PreOrderTrackingEffects: TrackingRow[] = [
  track(PreOrdersActions.showPreOrderList, () => toBoth('Show Pre-Order List')),
  track(PreOrdersActions.showPreOrderCart, toBothAs('Show Pre-Order Cart')),
  track(PreOrdersActions.showPreOrderConfirmation, toBothAs('Show Pre-Order Confirmation')),
  track(PreOrdersActions.createPreOrderSuccess, toBothAs('Create Pre-Order')),
  track(PreOrdersActions.deletePreOrderSuccess, toBothAs('Delete Pre-Order')),
  track(PreOrdersActions.addAutoPaymentSuccess, toBothAs('Add Auto-Payment')),
  track(PreOrdersActions.removeAutoPaymentSuccess, toBothAs('Remove Auto-Payment')),
];

/**
 * This has to stay a hoisted function declaration, because the table above calls it while the
 * module loads. In the record, the event from the store is laid over the pre-order's own; if the
 * store has none, it adds nothing and hides nothing.
 */
function toBothAs(name: string) {
  return ({ preOrder }: { preOrder: PreOrder }, { read }: TrackingContext) =>
    toBoth(name, {
      ...preOrderTrackingParams(preOrder),
      ...eventTrackingParams(
        read(EventItemsSelectors.selectEventItem(preOrder.eventId)),
        preOrder.performanceId,
      ),
    });
}
