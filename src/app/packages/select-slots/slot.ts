import type { PackageItem, PackageReservationItem, ReservationErrorCode } from '@app/core/records';

/** A place of the package, and what fills it. */
export interface PackageSelectionItem {
  packageItem: PackageItem;
  selectedItem?: PackageReservationItem;
  /** There is no other event to choose. */
  onlyOneEvent: boolean;
}

/** Whether there is an evening to choose. There may be none left, or none may have been asked for yet. */
export const hasEvenings = ({ events, queryItems }: PackageItem): boolean =>
  !!events?.length || !!queryItems?.length;

/** What the seats of a place are waiting for. */
export interface SlotStatus {
  /** The box office is choosing the seats. */
  isGenerating: boolean;
  /** The seats are on their way, or the organiser has yet to confirm them. */
  isReserving: boolean;
  status?: ReservationErrorCode;
}
