/*
 * Turns the events embedded in a message into calendar cards, in the order of the message. On init
 * it asks for the events through the actions of the message's list, and the answer arrives by way
 * of the store, from which the entries are computed. Until the request is settled, an entry whose
 * event or date is missing keeps a placeholder; after that, entries without an event disappear.
 */
import type { OnInit } from '@angular/core';
import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { isPast } from '@app/catalogue/booking-rules';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import type { EmbeddedEvent, EventItem, Message, PerformanceId } from '@app/core/records';
import { atDate } from '@app/store/event-items/events-at-dates';
import { injectAsk } from '@app/store/inject-ask';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';

/** The events that a message presents, without those that are gone. */
@Component({
  selector: 'qz-message-events-list',
  imports: [CalendarEventItemComponent],
  template: `
    @for (entry of entries(); track $index) {
      <qz-calendar-event-item [eventItem]="entry.event" (qzSelect)="openEvent(entry)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
  `,
})
export class MessageEventsListComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly navController = inject(NavController);

  readonly message = input.required<Message>();
  /** The list that the message is in. */
  readonly type = input.required<MessageListName>();

  /**
   * True from the start, so that nothing is dropped before ngOnInit has asked.
   */
  private readonly isLoading = signal(true);

  protected readonly entries = computed(() => {
    const { id, embeddedEvents = [] } = this.message();
    // Selected within the computation, as the selector depends on two inputs. Reading the signal
    // at once makes the entries follow the store as well.
    const events = this.store.selectSignal(messageLists[this.type()].selectEventsOfOne(id))();
    if (events.isEmpty()) return [];
    return embeddedEvents.flatMap((entry) => {
      const event = events.get(entry.eventId);
      // Another page may have brought the event with other dates only.
      const hasCome = event && atDate(event, entry.performanceId).selectedPerformance;
      // Event 1 known only at 2090, while the message names 2092, stays a placeholder here and
      // does not show a wrong date first.
      if (!hasCome && this.isLoading()) return { ...entry, event: undefined };
      // An empty array makes flatMap leave the entry out.
      return event ? { ...entry, event: atNextDate(event, entry.performanceId) } : [];
    });
  });

  async ngOnInit(): Promise<void> {
    const { fetchEvents, fetchEventsSuccess } = messageLists[this.type()].actions;
    // The set asks once for an event that is embedded twice, though both entries still get a card.
    // Without embedded events it is empty.
    const eventIds = new Set(this.message().embeddedEvents?.map(({ eventId }) => eventId));
    await this.ask(fetchEvents({ eventIds: [...eventIds] }), [fetchEventsSuccess]);
    // Must follow the answer: set earlier, it would remove cards whose events are still on their
    // way.
    this.isLoading.set(false);
  }

  protected openEvent({ eventId, performanceId }: EmbeddedEvent): void {
    // Without a date the path ends at the event, so that the route gets no undefined segment.
    const page = ['/performances', eventId, ...(performanceId ? [performanceId] : [])];
    void this.navController.navigateForward(page);
  }
}

/** The event at the date that the message names or, once that is over, at the next one. */
function atNextDate(event: EventItem, performanceId?: PerformanceId): EventItem {
  // Keeps the order of the performances, so the first one left is the next one only if they come
  // sorted by date.
  const ahead = event.relevantPerformances?.filter(({ date }) => !isPast(date)) ?? [];
  const next = ahead.find(({ id }) => id === performanceId) ?? ahead.at(0);
  // With dates in 2020 and 2090 and 2020 named, this gives 2090. If no date is ahead, it stays
  // with the one that the message names.
  return atDate(event, next?.id ?? performanceId);
}
