/*
 * Drives the whole modal through taps, searches and answers of the back end, and reads the outcome
 * from its headings, its lists and the requests that wait. Each test begins with open(), which
 * fills the store, shows the modal and hands back the tools for the rest. The tests centre on
 * timing: second taps, answers that come late or bring nothing, and a modal that is left after a
 * failure. An answer can only be given once the step that asks for it has been taken, so the order
 * of the lines matters.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { expect, it, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type {
  EventItem,
  Package,
  PackageReservation,
  QueryItemData,
  SeatReservation,
} from '@app/core/records';
import { CheckoutFooterComponent } from '@app/seatplan/checkout-footer/checkout-footer.component';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageActions } from '@app/store/package/package.actions';
import { event, listOf, setUpContent, show, startContent, tile } from '@testing/content';
import { waitUntil } from '@testing/wait';
import type { FlowOptions } from './package-reservation-selection-flow.component';
import { PackageReservationSelectionFlowComponent } from './package-reservation-selection-flow.component';

/**
 * No texts are loaded for these keys, so a heading shows the key itself, and that tells which page
 * is open.
 */
const EVENTS = 'package.select-events.title';
const DATES = 'package.select-performances.title';

/**
 * The event and the date make up the id of the performance: bookable(6) has 601, which the update
 * request below names.
 */
function bookable(id: number, date = 1): EventItem {
  const item = event(id, date);
  return { ...item, selectedPerformance: { ...item.selectedPerformance!, performanceState: 'OK' } };
}

/** A place that can be filled with an event from its list, at one of two dates, or through a filter. */
function open(start: Partial<FlowOptions> = {}, queryData?: QueryItemData) {
  setUpContent();
  const content = startContent();
  const packageItems = [
    { id: 31, events: [bookable(5)], queryItems: [tile(7, { queryUri: '/filtered', queryData })] },
  ];
  const pkg = { id: 3, searchable: true, priceRuleGroups: [], packageItems } as unknown as Package;
  const packageReservation = { numberOfPersons: 1, selectedItems: [] as unknown } as PackageReservation;
  // Both have to be in the store before the modal is shown: ngOnInit looks once whether the place
  // has events, and asks for the list only then.
  content.store.dispatch(PackageActions.fetchSuccess({ packages: [pkg] }));
  content.store.dispatch(PackageReservationActions.fetchSuccess({ packageId: 3, packageReservation }));
  const page = show(PackageReservationSelectionFlowComponent, {
    index: 1,
    packageId: 3,
    packageItemId: 31,
    ...start,
  });
  // The two dates of event 5 let a tap on it lead straight to the dates, with no further request.
  // A test that names its page gets no answer here, and can send the list late.
  if (!start.page) content.answer('/package/item/31/event', listOf(bookable(5), bookable(5, 2)));
  const tap = (selector: string) => {
    page.all(selector)[0].click();
    // Runs change detection and effects at once, so that the next line of a test sees the new
    // page.
    TestBed.tick();
  };
  const search = (term: string) => {
    const field = page.all('input')[0] as HTMLInputElement;
    field.value = term;
    // A value set by code fires no event, so the field has to be told of it.
    field.dispatchEvent(new Event('change'));
    TestBed.tick();
  };
  return { ...content, ...page, search, tap };
}

// A click made by code ignores pointer-events, so the test reads the style instead of tapping
// twice. The first wait is needed because the modal settles after opening too.
it('chooses no date with the second tap on an event', async () => {
  const { element, texts, tap } = open();
  const takesTaps = () => getComputedStyle(element).pointerEvents !== 'none';
  await waitUntil(takesTaps);
  tap('qz-calendar-event-item button');
  expect(texts('h1')).toEqual([DATES]);
  expect(takesTaps()).toBe(false);
  await waitUntil(takesTaps);
});

// The filter's answer counts only while the step is the same object as at the request. The tap on
// event 5 has replaced it, so event 6 must not bring back the list.
it('leaves whoever has gone on with an event there when a filter answers', () => {
  const { answer, search, texts, tap } = open();
  search('Tosca');
  tap('qz-package-filter-item button');
  expect(texts('h1')).toEqual([EVENTS]);
  tap('qz-calendar-event-item button');
  answer('/filtered', listOf(event(6)));
  expect(texts('h1')).toEqual([DATES]);
});

// Event 6 claims to have more dates in both rows. If the filter lists each date, that claim is
// dropped for an event listed once, and 601 is reserved directly. Otherwise the dates of event 6
// are fetched first.
it.each([
  { what: 'takes the date', lists: 'each date', allPerformances: true, asks: '/update?performanceId=601&' },
  { what: 'asks for the date', lists: 'an event once', allPerformances: false, asks: '/item/31/event/6?' },
])('$what that a filter names if it lists $lists', async ({ allPerformances, asks }) => {
  const { answer, search, tap, waiting } = open({}, { allPerformances });
  search('Tosca');
  tap('qz-package-filter-item button');
  answer('/filtered', listOf({ ...bookable(6), morePerformancesAvailable: true }));
  tap('qz-calendar-event-item button');
  await waitUntil(() => waiting(asks).length);
});

/** Finds an event that the place doesn't list, and chooses it. */
function chooseFound({ answer, search, tap }: ReturnType<typeof open>): void {
  search('Tosca');
  answer('/events?', listOf({ ...bookable(6), morePerformancesAvailable: true }));
  tap('qz-calendar-event-item button');
}

// The dates of event 6 are kept apart from the list of the place. That is why the way back still
// finds event 5 there, with no new request.
it('asks for the date of an event that only the search has found, and keeps the list', async () => {
  const flow = open();
  const { answer, texts, tap } = flow;
  chooseFound(flow);
  answer('/package/item/31/event/6', listOf(bookable(6), bookable(6, 2)));
  expect(texts('h1')).toEqual([DATES]);
  expect(texts('ion-item h3')).toEqual(['Event 6', 'Event 6']);

  // Going back does nothing while the loading overlay is up, so a tap before that would be lost.
  await waitUntil(() => !TestBed.inject(LoadingProvider).isUp);
  tap('qz-back-button ion-button');
  expect(texts('h1')).toEqual([EVENTS]);
  expect(texts('qz-calendar-event-item h3')).toEqual(['Event 5']);
});

it('offers the known date of a found event if the others are not to be had, also when the list comes late', () => {
  const flow = open({ page: 'select-events' });
  chooseFound(flow);
  // With no dates in the answer, the found event becomes the only entry. It isn't reserved
  // unasked, since that needs an answer with exactly this one date. The list that follows fills
  // only the events of the place, and the dates on show take precedence over it.
  flow.answer('/package/item/31/event/6', null);
  flow.answer('/package/item/31/event', listOf(bookable(5), bookable(5, 2)));
  expect(flow.texts('h1')).toEqual([DATES]);
  expect(flow.texts('ion-item h3')).toEqual(['Event 6']);
});

it('lets a date be tried again while the overlay of its failure is fading out', async () => {
  const { answer, tap, waiting } = open();
  vi.spyOn(TestBed.inject(ErrorProvider), 'presentErrorAlert').mockResolvedValue(
    document.createElement('ion-alert'),
  );
  const loadingProvider = TestBed.inject(LoadingProvider);
  vi.spyOn(loadingProvider, 'present').mockResolvedValue(undefined);
  // This promise never settles. If a second try had to wait for the overlay to be gone, the wait
  // at the end would run out.
  vi.spyOn(loadingProvider, 'dismiss').mockReturnValue(new Promise(() => undefined));
  tap('qz-calendar-event-item button');
  tap('ion-item .choose');
  answer('/performance/update', null);
  answer('/reservation/package/3?', null);
  await waitUntil(() => {
    // Taps again in each round, since a tap may come before the failed attempt is over.
    tap('ion-item .choose');
    return waiting('/performance/update').length;
  });
});

// One seat for one person passes the count, and the reservation has no item for place 31, so the
// seats are sent. An empty answer leaves it open whether they are held, and closing the modal must
// then fetch the reservation.
it('asks which seats are held when somebody leaves after a failure', async () => {
  const { store, fixture, answer, waiting } = open({ page: 'best-seat', eventItem: event(5) });
  vi.spyOn(TestBed.inject(ErrorProvider), 'presentErrorAlert').mockResolvedValue(
    document.createElement('ion-alert'),
  );
  const seatReservation = { externalId: '0', ticketCategoryId: 1 } as SeatReservation;
  store.dispatch(PackageReservationActions.addItem({ packageId: 3, packageItemId: 31, seatReservation }));
  fixture.debugElement.query(By.directive(CheckoutFooterComponent)).triggerEventHandler('qzContinue');
  answer('/seats/update', null);
  // The doubt is noted only after the awaited answer. Destroyed earlier, the modal would leave
  // without asking.
  await fixture.whenStable();
  fixture.destroy();
  expect(waiting('/reservation/package/3?')).toHaveLength(1);
});
