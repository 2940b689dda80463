/*
 * Renders the calendar card inside a test app and reads the result from the DOM: the date line,
 * the tags, the attendance lines and the alert row. Each call of show() creates a new card, so one
 * test can compare several. What the cards emit gathers in `selected` and what reaches the store
 * in `actions`; both start afresh before each test.
 */
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it } from 'vitest';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, PerformanceAlert } from '@app/core/records';
import { EAttendingType, PerformanceAlertType } from '@app/core/records';
import { initAction } from '@app/store/init.actions';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { CalendarEventItemComponent } from './calendar-event-item.component';

/**
 * The selected date, 71, is missing from relevantPerformances, which lists only 72. A test can
 * therefore tell from the text which of the two sources the card used.
 */
const tosca = {
  id: 7,
  basicEventInfo: { id: 7, name: 'Tosca', hostName: 'Opera' },
  selectedPerformance: { id: '71', date: '2026-09-01T12:00:00Z', seatState: 'ENOUGH' },
  relevantPerformances: [{ id: '72', date: '2026-10-02T12:00:00Z' }],
} as EventItem;

describe('CalendarEventItemComponent', () => {
  let actions: Action[];
  let selected: EventItem[];

  // Inputs are set by name through the componentRef, as a parent's template would set them, so
  // their transforms run too. The event comes first and `inputs` adds to it.
  async function show(eventItem: EventItem, inputs: Record<string, unknown> = {}): Promise<HTMLElement> {
    const fixture = TestBed.createComponent(CalendarEventItemComponent);
    fixture.componentInstance.qzSelect.subscribe((event) => selected.push(event));
    for (const [name, value] of Object.entries({ eventItem, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    // The DOM is filled only once rendering has settled; reading it earlier would find an empty
    // card.
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  }

  beforeEach(() => {
    // Attending counts friends and interested counts everybody, each from one person upwards. The
    // attendance cases below depend on these limits.
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: {
            APP_CONFIG: {
              components: { calendarEventItem: { dateFormat: 'd.M.' } },
              wishlist: true,
              attendingIndicator: { type: EAttendingType.Friends, lowerLimit: 1 },
              wishlistIndicator: { type: EAttendingType.General, lowerLimit: 1 },
            },
          },
        }),
      ],
    });
    selected = [];
    actions = recordActions();
  });

  // An id that is not among the relevant dates, such as 73, leaves the line empty and does not
  // fall back to the selected date.
  it.each([
    ['the selected date', {}, {}, '1.9.'],
    ['the date that a page asks for', {}, { selectedPerformanceId: '72' }, '2.10.'],
    ['no date when that one is unknown', {}, { selectedPerformanceId: '73' }, ''],
    [
      'why there is no date',
      { selectedPerformance: undefined },
      {},
      'performance.not-bookable.event-sold-out',
    ],
    [
      'that it is over',
      { basicEventInfo: { ...tosca.basicEventInfo, eventState: 'PAST' }, selectedPerformance: undefined },
      {},
      'performance.not-bookable.event-past',
    ],
    [
      'that it was chosen already',
      { alreadyChosen: true, selectedPerformance: undefined },
      {},
      'performance.not-bookable.already-chosen',
    ],
  ])('says %s', async (_, event, inputs, expected) => {
    // The spread is shallow, so an explicit undefined removes the selected date, and a changed
    // basicEventInfo has to repeat the fields of the original.
    const element = await show({ ...tosca, ...event }, inputs);
    expect(element.querySelector<HTMLElement>('.date')?.innerText).toBe(expected);
  });

  // The event's own tags appear only for the mode 'event' together with showPromotionTags. Each
  // other combination shows the promotions of the date.
  it.each([
    ['event', true, 'Early bird'],
    ['event', false, '2 for 1'],
    ['performance', true, '2 for 1'],
    [undefined, true, '2 for 1'],
  ] as const)(
    'names the promotions of the %s, where the page wants them: %s',
    async (tagDisplayMode, showPromotionTags, label) => {
      // The config object is changed in place, which notifies no signal. It has to happen before
      // show(), while no card has read the old value yet.
      TestBed.inject(SALESCHANNEL_CONFIG)().APP_CONFIG.components.calendarEventItem = {
        tagDisplayMode,
        dateFormat: '',
      };
      const event = {
        ...tosca,
        basicEventInfo: { ...tosca.basicEventInfo, promotionTags: [{ id: 1, tagLabel: 'Early bird' }] },
        selectedPerformance: { ...tosca.selectedPerformance!, promotions: [{ id: 2, tagLabel: '2 for 1' }] },
      };
      const element = await show(event, { showPromotionTags });
      expect(element.querySelector<HTMLElement>('qz-event-tags')?.innerText).toBe(label);
    },
  );

  it('is chosen by a tap anywhere, but only once', async () => {
    // The click lands on an inner button and bubbles up to the host, which does the selecting. The
    // second card is already chosen and answers with a toast in place of an event.
    (await show(tosca)).querySelector('button')?.click();
    (await show({ ...tosca, alreadyChosen: true })).querySelector('button')?.click();

    expect(selected).toEqual([tosca]);
    expect(actions.filter(({ type }) => type === ToastActions.create.type)).toHaveLength(1);
  });

  // In the first row the 9 tickets sold in total must not show, because attending is set to
  // friends. In the second, 0 friends falls below the limit, so only the 2 interested remain.
  it.each([
    [{ soldTicketsCount: 9, soldFriendsTicketsCount: 1 }, ['1 singular.FRIENDS singular.attending']],
    [{ soldFriendsTicketsCount: 0, userFavouritesCount: 2 }, ['2 plural.GENERAL plural.interested']],
    [undefined, []],
  ])('counts in %j who goes and who is interested', async (additionalEventInfo, expected) => {
    const element = await show({ ...tosca, additionalEventInfo });
    const lines = [...element.querySelectorAll('li')].map(({ innerText }) => innerText.trim());

    // Without the shared prefix the expected lines stay short.
    expect(lines.map((line) => line.replaceAll('performance.attendance.', ''))).toEqual(expected);
    // No row expects more than one line, so this asks for a favourite button exactly where there
    // is a line.
    expect(element.querySelectorAll('qz-favourite-button')).toHaveLength(expected.length);
  });

  it('lets customers switch their alert, and shows when a promotion is no longer theirs', async () => {
    const alert = {
      eventId: 7,
      anyPerformance: false,
      performanceIds: [72],
      alertType: PerformanceAlertType.SeatAvailable,
    };
    const store = TestBed.inject<Store>(Store);
    const offer = (eventId: number, performanceAlert: PerformanceAlert) =>
      store.dispatch(
        PerformanceAlertsActions.fetchPerformanceAlertEventSuccess({
          eventId,
          performanceAlert: [performanceAlert],
        }),
      );
    // The two events differ in the type of their alert: seats for 7, a promotion for 8. The
    // promotion alert needs a membership, which this customer never gets.
    offer(7, alert);
    offer(8, { ...alert, alertType: PerformanceAlertType.PromoAvailable });
    const row = async (event: EventItem) =>
      (await show(event, { showPerformanceAlerts: true })).querySelector<HTMLElement>('button.row');
    // The alert is in the store already, but nobody is signed in, so the row must stay away.
    expect(await row(tosca)).toBeNull();

    // Signs the customer in; the action takes the user as a JSON string.
    store.dispatch(initAction({ user: JSON.stringify({ id: 1, authenticated: true }) }));
    const seatAlert = await row(tosca);
    expect(seatAlert?.innerText).toContain('performance.performance-alerts.singular.alert-dates-active');
    expect(seatAlert?.querySelectorAll('ion-icon')).toHaveLength(2);
    // One icon fewer than for the seat alert marks the one that cannot be switched.
    expect((await row({ ...tosca, id: 8 }))?.querySelectorAll('ion-icon')).toHaveLength(1);

    seatAlert?.click();
    // The toggle names the selected date, 71, and not 72, for which the alert was set.
    expect(actions.at(-1)).toEqual(
      PerformanceAlertsActions.togglePerformanceAlert({ eventId: 7, performanceId: '71' }),
    );
    // Tapping the row must not select the event as well, which holds only while the click is kept
    // from the host.
    expect(selected).toEqual([]);
  });
});
