import type { List } from 'immutable';
import type { ApiError, SeatReservation } from '@app/core/records';

/**
 * The names of the promotions that a refusal is about. Each of its codes comes with the seats concerned; the last code
 * that concerns a promotion counts.
 */
export function refusedPromotions(
  { attachedObject = {} }: ApiError,
  seats: List<SeatReservation> | undefined,
): string[] {
  return (
    Object.values(attachedObject)
      .map((seatIds) => {
        const refused = seats?.filter(
          // Where the ids of seats are numbers, they are so here, too.
          ({ externalId }) => Array.isArray(seatIds) && seatIds.map(String).includes(externalId),
        );
        return [...new Set(refused?.map(({ promotionLabel }) => promotionLabel))].filter(isText);
      })
      .findLast((labels) => labels.length) ?? []
  );
}

const isText = (label: string | null | undefined): label is string => !!label;
