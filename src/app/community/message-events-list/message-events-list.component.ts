import type { OnInit } from '@angular/core';
import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { CalendarEventItemComponent } from '@app/catalogue/calendar-event-item/calendar-event-item.component';
import type { EmbeddedEvent, Message } from '@app/core/records';
import { atDate } from '@app/store/event-items/events-at-dates';
import type { MessageListName } from '@app/store/messages/message-lists';
import { messageLists } from '@app/store/messages/message-lists';

/** The events that a message presents, each with the date that it names. */
@Component({
  selector: 'qz-message-events-list',
  imports: [CalendarEventItemComponent],
  template: `
    @for (entry of entries(); track $index) {
      <qz-calendar-event-item
        [eventItem]="entry.event"
        [selectedPerformanceId]="entry.performanceId"
        (qzSelect)="openEvent(entry)"
      />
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
  private readonly navController = inject(NavController);

  readonly message = input.required<Message>();
  /** The list that the message is in. */
  readonly type = input.required<MessageListName>();

  protected readonly entries = computed(() => {
    const { id, embeddedEvents = [] } = this.message();
    const events = this.store.selectSignal(messageLists[this.type()].selectEventsOfOne(id))();
    if (events.isEmpty()) return [];
    return embeddedEvents.map((entry) => {
      const event = events.get(entry.eventId);
      return { ...entry, event: event && atDate(event, entry.performanceId) };
    });
  });

  ngOnInit(): void {
    const eventIds = new Set(this.message().embeddedEvents?.map(({ eventId }) => eventId));
    this.store.dispatch(messageLists[this.type()].actions.fetchEvents({ eventIds: [...eventIds] }));
  }

  protected openEvent({ eventId, performanceId }: EmbeddedEvent): void {
    const page = ['/performances', eventId, ...(performanceId ? [performanceId] : [])];
    void this.navController.navigateForward(page);
  }
}
