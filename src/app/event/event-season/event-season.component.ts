/*
 * Shows the season of an event as a tappable row, with the number of dates on offer above it once
 * the details are there. Both values are computed from the one input, and the row leaves the
 * reaction to a tap to its parent. Without a season text nothing is rendered at all, not even the
 * count.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { datesOnOffer } from '@app/catalogue/booking-rules';
import { seasonText } from '@app/catalogue/season-text';
import type { EventItem } from '@app/core/records';

/**
 * From when to when an event is played, and for how many dates there are tickets. Lists name only some of those, so they are
 * counted once the event's details have come along with the others.
 */
@Component({
  selector: 'qz-event-season',
  imports: [IonIcon, IonItem, IonLabel, TranslatePipe],
  template: `
    @if (season(); as season) {
      <ion-item button lines="none" [detail]="false" (click)="qzClick.emit()">
        <ion-icon slot="start" name="calendar-outline" aria-hidden="true" />
        <ion-label class="ion-text-wrap">
          @if (!eventItem().eventDetails) {
            <p><span class="skeleton">&nbsp;</span></p>
          } @else if (count(); as count) {
            <p>
              {{
                'performance.available-dates-count.' + (count === 1 ? 'singular' : 'plural')
                  | translate: { count }
              }}
            </p>
          }
          <strong>{{ season }}</strong>
        </ion-label>
      </ion-item>
    }
  `,
  styleUrls: ['../../shared/skeleton.css', '../fact.css'],
  styles: `
    .skeleton {
      width: 130px;
    }
  `,
})
export class EventSeasonComponent {
  readonly eventItem = input.required<EventItem>();
  readonly qzClick = output();

  protected readonly season = computed(() => seasonText(this.eventItem().basicEventInfo));
  /**
   * The template reads this only when eventDetails is present and shows a skeleton until then. A
   * count of 0 is falsy there, so the line is left out; 1 takes the singular text and 2 or more
   * the plural.
   */
  protected readonly count = computed(() => datesOnOffer(this.eventItem()).length);

  constructor() {
    // Ionicons registers the icon under its kebab-case name too, which is the one that the
    // template uses.
    addIcons({ calendarOutline });
  }
}
