/*
 * Reports how far a customer has come with a package: the pages opened and the state of the
 * reservation. The opening rows describe the package on sale through packageTrackingInfo, while
 * the reservation row goes to CleverTap alone and flattens the reservation with aboutReservation
 * and chosenEvents. Without a reservation that row still tells of 'Package - Continue To Payment',
 * with an empty record.
 */
import type { Package, PackageReservation } from '@app/core/records';
import { PackageReservationState } from '@app/core/records';
import { DateTime } from '@app/core/records/date-time';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageActions } from '@app/store/package/package.actions';
import type { TrackingParameters } from './tracking-events';
import { toBoth, toCleverTap, toFacebook } from './tracking-events';
import { packageTrackingInfo } from './tracking-records';
import type { TrackingRow } from './tracking-table';
import { track } from './tracking-table';

/**
 * The Record type makes the compiler demand a name for each state, so a new state cannot be added
 * without one.
 */
const NAME_OF_STATE: Record<PackageReservationState, string> = {
  [PackageReservationState.INCOMPLETE]: 'Package - Incomplete',
  [PackageReservationState.BOOKABLE]: 'Package - Bookable',
  [PackageReservationState.BROKEN]: 'Package - Broken',
  [PackageReservationState.INVALID_DUE_TO_RESTRICTION]: 'Package - Invalid',
  [PackageReservationState.COMPLETED]: 'Package - Completed',
  [PackageReservationState.READYFORRESERVATION]: 'Package - ReadyForReservation',
};

export const PackageTrackingEffects: TrackingRow[] = [
  track(PackageReservationActions.trackIsBookable, ({ reservation, pkg }) => [
    toCleverTap(
      (reservation?.status && NAME_OF_STATE[reservation.status]) ?? 'Package - Continue To Payment',
      reservation ? aboutReservation(reservation, pkg) : {},
    ),
  ]),
  track(PackageActions.openedPackageInfo, ({ pkg }) => {
    // The spreads below turn the records into plain object types. An interface such as
    // PackageRecord has no index signature, so it would not pass as TrackingParameters directly.
    const { trackingInfo, fbTrackingInfo } = packageTrackingInfo(pkg);
    return [
      ...toBoth('Opened Package Info', { ...trackingInfo }),
      toFacebook('Opened Package Info', { ...fbTrackingInfo }),
    ];
  }),
  track(PackageActions.openedPackageSelectPeople, ({ pkg }) =>
    toBoth('Opened Package Select People', { ...packageTrackingInfo(pkg).trackingInfo }),
  ),
  track(PackageActions.openedPackageSelectSlots, ({ pkg }) =>
    toBoth('Opened Package Select Performance', { ...packageTrackingInfo(pkg).trackingInfo }),
  ),
];

function aboutReservation(reservation: PackageReservation, pkg?: Package): TrackingParameters {
  // The persons assigned to tickets win over the planned number: three assigned out of four
  // planned gives 3. An empty list gives 0, because ?? falls back on null or undefined alone.
  const { ticketAssignedPersons, numberOfPersons, priceRuleGroup } = reservation;
  return {
    packageId: reservation.packageId,
    packageName: pkg?.title ?? '',
    packageReservationId: reservation.id,
    status: reservation.status,
    userId: reservation.executingUserId,
    numberOfPersons: ticketAssignedPersons?.length ?? numberOfPersons,
    maxNumberOfPersons: pkg?.maxAmountOfPersons ?? '',
    priceRuleGroupId: priceRuleGroup?.id,
    priceRuleGroupName: priceRuleGroup?.groupName,
    ...chosenEvents(reservation),
  };
}

/** Numbers the chosen events by their places in the package, so that a place left open shows. */
function chosenEvents({ selectedItems = [] }: PackageReservation): TrackingParameters {
  return Object.fromEntries(
    selectedItems.flatMap(({ performance, status }, place) => {
      // flatMap drops the empty list, yet place still counts it: with places 0 and 2 filled, the
      // keys are chosenEvent0 and chosenEvent2.
      if (!performance) return [];
      const { basicEventInfo, selectedPerformance } = performance;
      // The time is written in the event's own zone: 18:00 UTC reads 19:00 where the clock is one
      // hour ahead.
      const date =
        selectedPerformance &&
        DateTime.fromISO(selectedPerformance.date, { zone: basicEventInfo?.timeZoneId }).toFormat(
          'yyyy-MM-dd HH:mm',
        );
      const parts = [basicEventInfo?.name, date, `Status: ${status}`].filter(Boolean);
      return [[`chosenEvent${place}`, parts.join(', ')]];
    }),
  );
}
