import { SeatplanType } from '../../../src/app/core/records/enums.ts';
import type { Performance } from '../../../src/app/core/records/index.ts';
import { inLanguage } from '../language.ts';
import { membershipOptions } from '../memberships.ts';
import type { ShowDate } from '../production.ts';
import { promotionsOf } from '../promotions.ts';
import { toPromotions, toQuotas } from './promotions.ts';
import { remember } from './remember.ts';

export const toIso = (date: ShowDate['start']) => date.toISO({ suppressMilliseconds: true }) ?? '';

export const toPerformance = remember((date: ShowDate, language): Performance => {
  const { membersFrom, membersOnly, lottery, note } = date;
  const { work, venue } = date.production;
  const quotas = toQuotas(date, language);
  return {
    id: date.id,
    date: toIso(date.start),
    durationInMs: work.minutes * 60_000,
    seatState: date.seats,
    nonQuotaSeatState: date.seats,
    ...(quotas.length > 0 && {
      // The call for the quotas tells more; a list holds many of these.
      quotas: quotas.map(({ id, label, eligible, priority }) => ({ id, label, eligible, priority })),
      quotaSeatStates: quotas.map(({ id }) => ({ quotaId: id, seatState: date.seats })),
    }),
    ...(note && {
      performanceComment: inLanguage(note, language),
      performanceCommentTag: inLanguage(note, language),
    }),
    performanceState: 'OK',
    presalesStart: toIso(date.onSaleFrom),
    presalesEnd: toIso(date.start.minus({ minutes: 30 })),
    ...(membersFrom && {
      specialPresaleStarts: Object.fromEntries(
        Object.entries(membersFrom).map(([id, start]) => [id, toIso(start)]),
      ),
      specialPresaleStartSubscriptions: membershipOptions(Object.keys(membersFrom).map(Number), language),
    }),
    requiredSubscriptionOptionRests:
      membersOnly && membershipOptions(membersOnly, language).map((subscription) => ({ subscription })),
    ...(lottery && {
      preOrderPresalesStart: toIso(lottery.opens),
      preOrderProcessingDate: toIso(lottery.draw),
      preOrderAvailableForCustomer: true,
    }),
    seatPlanActive: !venue.freeSeating,
    freeSeating: venue.freeSeating ?? false,
    seatplanType: SeatplanType.SIMPLE,
    promotions: toPromotions(promotionsOf(date), language),
    promotedPerformance: date.promotions.length > 0,
    packageOnlySale: date.packageOnly,
  };
});
