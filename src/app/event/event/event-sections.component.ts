/*
 * Turns the event it is given into the list of sections for its template, leaving out the two that
 * belong to the top of the page. The list is computed from the input, so it follows when a fuller
 * record of the event arrives. Opening the playlist is handed on to EventService.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { radioOutline } from 'ionicons/icons';
import { EventService } from '@app/catalogue/event.service';
import { EventShareComponent } from '@app/community/event-share/event-share.component';
import type { EventItem } from '@app/core/records';
import { EventCarouselComponent } from '../event-carousel/event-carousel.component';
import { EventCastComponent } from '../event-cast/event-cast.component';
import { EventMapComponent } from '../event-map/event-map.component';
import { EventPressreviewComponent } from '../event-pressreview/event-pressreview.component';
import { EventRatingComponent } from '../event-rating/event-rating.component';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';
import { sectionsOf } from './sections-of';

/** What follows the overview on an event's page. One download brings it all, when the user scrolls down to it. */
@Component({
  selector: 'qz-event-sections',
  imports: [
    EventCarouselComponent,
    EventCastComponent,
    EventMapComponent,
    EventPressreviewComponent,
    EventRatingComponent,
    EventShareComponent,
    IonItem,
    IonLabel,
    SectionHeadingComponent,
    TranslatePipe,
  ],
  templateUrl: './event-sections.component.html',
  styleUrl: './event-sections.component.css',
})
export class EventSectionsComponent {
  private readonly eventService = inject(EventService);

  readonly eventItem = input.required<EventItem>();

  /**
   * The order is that of sectionsOf. An event known only from its card yields IMAGES, OVERVIEW,
   * RATING and MAP there, of which RATING and MAP remain here.
   */
  protected readonly sections = computed(() =>
    sectionsOf(this.eventItem()).filter((section) => section !== 'IMAGES' && section !== 'OVERVIEW'),
  );

  constructor() {
    // An ion-icon can refer to this drawing by name only after it has been registered.
    addIcons({ radioOutline });
  }

  protected openPlaylist(): void {
    this.eventService.openPlaylist(this.eventItem());
  }
}
