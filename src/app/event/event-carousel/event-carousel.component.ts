/*
 * Lists linked events below a heading and opens the one that is tapped. The input is converted on
 * its way in, each child hands its event back through qzClick, and openEvent makes the route from
 * its id.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { albumsOutline } from 'ionicons/icons';
import type { LinkedEvent } from '@app/core/records';
import { toLinkedEvents } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';
import { LinkedEventComponent } from './linked-event/linked-event.component';

/** Other events for those who like this one. */
@Component({
  selector: 'qz-event-carousel',
  imports: [LinkedEventComponent, SectionHeadingComponent, TranslatePipe],
  template: `
    <qz-section-heading icon="albums-outline">
      {{ 'performance.linked-events.title' | translate }}
    </qz-section-heading>
    @if (events().length) {
      <div class="events">
        @for (event of events(); track event.id) {
          <qz-linked-event [event]="event" (qzClick)="openEvent($event)" />
        }
      </div>
    }
  `,
  styleUrl: './event-carousel.component.css',
})
export class EventCarouselComponent {
  private readonly openInTab = injectOpenInTab();

  /**
   * The transform runs on values that a parent binds, not on the initial one, so the empty list
   * must already be a valid result.
   */
  readonly events = input([], { transform: toLinkedEvents });

  constructor() {
    addIcons({ albumsOutline });
  }

  /**
   * An event with the id 12 leads to ['performances', 12].
   */
  protected openEvent({ id }: LinkedEvent): void {
    this.openInTab(['performances', id]);
  }
}
