import type { EPromotionInfoPosition, SeatReservation } from '@app/core/records';

/** What the promotions of these seats have to tell at this place, each text once. */
export function getSelectionInfoLabels(
  seatReservations: Iterable<SeatReservation>,
  position: EPromotionInfoPosition,
): string[] {
  const labels = [...seatReservations]
    .filter(({ promotionSelectionInfoPosition }) => promotionSelectionInfoPosition === position)
    .map(({ promotionSelectionInfoLabel }) => promotionSelectionInfoLabel);
  return [...new Set(labels)].filter((label) => !!label) as string[];
}
