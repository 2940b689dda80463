/*
 * Checks the list of events in a message in two stages: before its events have been fetched, when
 * each entry has a card without a title, and afterwards, when the cards show names and dates. The
 * dates lie either in 2020 and 2021 or from 2090 on, so which of them are over does not depend on
 * when the test runs. The date format is cut down to the year, which is enough to tell them apart.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import type { EventItem, Message } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { RecommendationsActions } from '@app/store/recommendations/recommendations.actions';
import { provideTestApp } from '@testing/app';
import { MessageEventsListComponent } from './message-events-list.component';

/** At one date in each of these years. */
const event = (id: number, ...years: number[]) =>
  ({
    id,
    basicEventInfo: { name: `Event ${id}` },
    relevantPerformances: years.map((year) => ({ id: `${id}-${year}`, date: `${year}-05-01T19:00:00Z` })),
  }) as EventItem;

it('shows the events that are left, at their next date once the one in the message is over', async () => {
  const navigateForward = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({
        config: { APP_CONFIG: { components: { calendarEventItem: { dateFormat: 'yyyy' } } } },
      }),
      { provide: NavController, useValue: { navigateForward } },
    ],
  });
  // Each entry is a case of its own: a date still ahead, one that is over, one that its event no
  // longer lists, an event that is gone, an entry without a date, and an event whose dates are all
  // over.
  const message: Message = {
    id: 7,
    dateSent: '2020-05-01T10:00:00',
    clicked: true,
    archived: false,
    embeddedEvents: [
      { eventId: 1, performanceId: '1-2092' },
      { eventId: 2, performanceId: '2-2020' },
      { eventId: 3, performanceId: '3-2020' },
      { eventId: 4, performanceId: '4-2090' },
      { eventId: 5 },
      { eventId: 6, performanceId: '6-2021' },
    ],
  };
  const store = TestBed.inject<Store>(Store);
  const result = { items: [message], resultsCount: 1, totalCount: 1 };
  store.dispatch(RecommendationsActions.fetchSuccess({ result }));
  // Event 4 is left out, as if it could no longer be had.
  const events = [
    event(1, 2090, 2092),
    event(2, 2020, 2090),
    event(3, 2091),
    event(5, 2020, 2090),
    event(6, 2020, 2021),
  ];
  // Another page knows one of them at another date.
  store.dispatch(EventsActions.fetchSuccess({ eventItem: event(1, 2090) }));

  const fixture = TestBed.createComponent(MessageEventsListComponent);
  fixture.componentRef.setInput('message', message);
  fixture.componentRef.setInput('type', 'recommendations');
  // Waits until the component has settled, so that each call sees the cards for the latest state
  // of the store.
  const findCards = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('qz-calendar-event-item')];
  };
  const textOf = (card: Element, selector: string) => card.querySelector(selector)?.textContent.trim();
  // All six are still placeholders, even event 1: the store has it at 2090, but the message names
  // 2092.
  expect((await findCards()).map((card) => textOf(card, 'h3'))).toEqual(Array(6).fill(undefined));

  store.dispatch(RecommendationsActions.fetchEventsSuccess({ events }));
  const cards = await findCards();
  // Event 1 keeps its named date, while 2, 3 and 5 move to their first date ahead. Event 4 has
  // dropped out. Event 6 has nothing ahead and stays at the named 2021.
  expect(cards.map((card) => [textOf(card, 'h3'), textOf(card, '.date')])).toEqual([
    ['Event 1', '2092'],
    ['Event 2', '2090'],
    ['Event 3', '2091'],
    ['Event 5', '2090'],
    ['Event 6', '2021'],
  ]);

  cards[1].querySelector('button')!.click();
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith(['/performances', 2, '2-2020']);
});
