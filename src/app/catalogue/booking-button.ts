/*
 * Turns the state of an event, a chosen date and a customer into the words on the booking button.
 * getBookingButtonLabels narrows down from the event to the date to the customer's memberships and
 * returns at the first rule that applies, so the order of its checks is part of its behaviour. A
 * date with an early presale goes on to getLabelsForSpecialPresale, which asks
 * getUserSpecificSpecialPresaleDate whose start to show. Packages take a shorter path of their
 * own. Nothing is kept between calls, but several rules compare with the current time, so the same
 * input can give another label later.
 */
import type { BookingButtonLabels, EventItem, IsoDate, Package, Performance } from '@app/core/records';
import { PackageItemStatus, PackageItemType } from '@app/core/records';
import type { MembershipMap } from '@app/memberships/find-active-subscription';
import { findActiveSubscription, isActive } from '@app/memberships/find-active-subscription';
import {
  didPresaleEndForPerformance,
  getEarliestPresaleDate,
  hasSpecialPresaleStartPerf,
  isAhead,
  isEventActive,
  isEventFull,
  isPast,
  isPerformanceFull,
  isPerformancePresaleStartInFuture,
  isPerformanceStateOk,
  isPurchasable,
} from './booking-rules';
import { localDate, venueDate } from './local-date';

export interface BookingButtonRequest {
  eventItem: EventItem;
  /** The chosen date. */
  performance?: Performance;
  /**
   * Left out, it counts as signed out.
   */
  authenticated?: boolean;
  userSubscriptions?: MembershipMap;
  /** A page may name its booking button differently. */
  overrideLabels?: { bookingButtonLabel?: string | null };
}

/** What the button says, and whether it can be tapped. The first rule that applies wins. */
export function getBookingButtonLabels(
  { eventItem, performance, authenticated, userSubscriptions, overrideLabels }: BookingButtonRequest,
  { hideSeatAlert = false } = {},
): BookingButtonLabels {
  // A page's own label replaces only the plain booking text. Warnings, login and membership texts
  // stay as they are.
  const book = enabled(overrideLabels?.bookingButtonLabel ?? 'button.book');

  // Stands before the check for past events, so an external link is offered even when the event is
  // over. Without a link the ordinary label is returned, and no later rule is looked at.
  if (!isPurchasable(eventItem)) {
    const { externalLink, externalLinkLabel } = eventItem.additionalEventInfo ?? {};
    return externalLink ? enabled(externalLinkLabel || 'performance.not-bookable.external') : book;
  }
  // Every state other than ACTIVE ends here, not just PAST.
  if (!isEventActive(eventItem)) return disabled('performance.not-bookable.event-past');
  // A full event with a date still open in a lottery does not count as full and goes on to the
  // checks of the date.
  if (isEventFull(eventItem)) {
    return hideSeatAlert
      ? disabled('performance.not-bookable.event-sold-out')
      : enabled('performance.not-bookable.event-sold-out-alert');
  }
  if (!performance) return book;
  // Checked before the end of the presale, so a date to which both apply reads as sold out.
  if (isPerformanceFull(performance)) return disabled('performance.not-bookable.performance-sold-out');
  if (didPresaleEndForPerformance(performance) || !isPerformanceStateOk(performance)) {
    return disabled('performance.not-bookable.long');
  }
  // Comes before the membership rules, so people without the required membership also learn when
  // the sale starts. A missing presalesStart is not ahead and falls through.
  if (isPerformancePresaleStartInFuture(performance)) {
    const { timeZoneId } = eventItem.basicEventInfo;
    return hasSpecialPresaleStartPerf(performance)
      ? getLabelsForSpecialPresale(performance, authenticated, userSubscriptions, timeZoneId)
      : enabled('performance.not-bookable.presale-in-future', {
          date: presaleDate(performance.presalesStart, timeZoneId),
        });
  }
  const required = (performance.requiredSubscriptionOptionRests ?? []).map(
    ({ subscription }) => subscription,
  );
  if (!required.length) return book;
  // Memberships say nothing about a visitor who is signed out, so login has to come first.
  if (!authenticated) return enabled('button.login');
  // One active membership out of those required is enough.
  if (findActiveSubscription(required, userSubscriptions)) return book;
  // With several to choose from there is no single name to fill in, so the params stay empty.
  if (required.length > 1) return enabled('button.get-access', {});
  // Exactly one entry is left here, since empty and longer lists have returned above.
  const [{ ctaLabel, label }] = required;
  return ctaLabel ? enabled(ctaLabel, {}) : enabled('button.get-access', { subscription: label });
}

interface PackageButtonWords {
  /** The key under which the dictionary has "fix" and "choose". */
  texts?: string;
  /** The format of the date on which the presale starts. */
  format?: Intl.DateTimeFormatOptions;
}

/** What the booking button of a package says, and whether it can be tapped. */
export function getPackageButtonLabels(
  { status, type, presalesStart }: Package,
  { texts = 'package.info.button.footer', format = DAY_AND_TIME }: PackageButtonWords = {},
): BookingButtonLabels {
  // Availability goes first: a package that is sold out says so even if its presale is still
  // ahead.
  if (status === PackageItemStatus.UNAVAILABLE) return disabled('package.info.button.footer.sold-out');
  if (isAhead(presalesStart)) {
    return enabled('performance.not-bookable.presale-in-future', {
      date: localDate(presalesStart, format),
    });
  }
  // With the default key a fixed package reads 'package.info.button.footer.fix'. Any other type
  // gets 'choose'.
  return enabled(`${texts}.${type === PackageItemType.FIX ? 'fix' : 'choose'}`);
}

/** Members may book before everybody else. */
export function getLabelsForSpecialPresale(
  performance: Performance,
  authenticated?: boolean,
  userSubscriptions?: MembershipMap,
  timeZone?: string,
): BookingButtonLabels {
  const hasStarted = Object.values(performance.specialPresaleStarts ?? {}).some(isPast);
  const start = getUserSpecificSpecialPresaleDate(performance, authenticated, userSubscriptions);
  return {
    primaryLabel: hasStarted
      ? 'performance.bookable.specialpresale-started'
      : 'performance.bookable.specialpresale',
    primaryLabelTranslateParams: { date: presaleDate(start, timeZone, '2-digit') },
    secondaryLabel: 'performance.bookable.generalpresale',
    secondaryLabelTranslateParams: { date: presaleDate(performance.presalesStart, timeZone) },
    disabled: false,
  };
}

/** The earliest start among the memberships that the user holds, or among all for those who hold none. */
export function getUserSpecificSpecialPresaleDate(
  { specialPresaleStarts, specialPresaleStartSubscriptions }: Performance,
  authenticated?: boolean,
  userSubscriptions?: MembershipMap,
): IsoDate | undefined {
  // For a signed-out visitor nothing passes this filter, whatever the map contains.
  const held = (specialPresaleStartSubscriptions ?? []).filter(
    ({ id }) => authenticated && isActive(id, userSubscriptions),
  );
  // A membership without a start of its own adds nothing to the list, so no undefined gets into
  // the sorting.
  const starts = held.flatMap(({ id }) => specialPresaleStarts?.[id] ?? []);
  // An empty list yields undefined and leads to the earliest start of all. With starts of 4 May
  // for 1 and 3 May for 2, a holder of 1 gets 4 May and a holder of neither gets 3 May.
  return getEarliestPresaleDate(starts) ?? getEarliestPresaleDate(specialPresaleStarts);
}

const enabled = (primaryLabel: string, params?: Record<string, string>): BookingButtonLabels => ({
  primaryLabel,
  ...(params && { primaryLabelTranslateParams: params }),
  disabled: false,
});

const disabled = (primaryLabel: string): BookingButtonLabels => ({ primaryLabel, disabled: true });

/**
 * Serves as a default parameter further up. That works because defaults are evaluated at the call,
 * when this constant has long been set.
 */
const DAY_AND_TIME: Intl.DateTimeFormatOptions = {
  month: 'short',
  day: '2-digit',
  hour: '2-digit',
  minute: '2-digit',
};

/**
 * The month is spread last, so it replaces the one in DAY_AND_TIME.
 */
const presaleDate = (date?: IsoDate, timeZone?: string, month: 'short' | '2-digit' = 'short') =>
  venueDate(date, timeZone, { ...DAY_AND_TIME, month });
