import type { OrderedMap } from 'immutable';
import type { PreOrder, PreOrderId } from '@app/core/records';

type PreOrders = OrderedMap<PreOrderId, PreOrder>;

/** Takes over a list of entries, which may tell less of each than an answer for one alone. */
export const mergePreOrders = (held: PreOrders, listed: readonly PreOrder[] = []): PreOrders =>
  held.withMutations((preOrders) => {
    for (const preOrder of listed) {
      const known = preOrders.get(preOrder.id);
      preOrders.set(preOrder.id, known ? mergePreOrder(known, preOrder) : preOrder);
    }
  });

const mergePreOrder = (known: PreOrder, listed: PreOrder): PreOrder => ({
  ...known,
  ...listed,
  order: { ...known.order, ...listed.order },
  performanceReservation: known.performanceReservation
    ? { ...known.performanceReservation, ...listed.performanceReservation }
    : listed.performanceReservation,
});
