/*
 * Prepares a card that works out no label or count of demand: all its values but the settings come
 * from the common base, so a change there reaches it directly.
 */
import { Component, computed } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemBase } from '../event-item-base';
import { EventTagsComponent } from '../event-tags/event-tags.component';

/** A picture with its texts below, without a card around them. */
@Component({
  selector: 'qz-event-item-text-outside',
  imports: [DateDisplayComponent, EventTagsComponent, ImageComponent, IonSkeletonText, SafeHtmlPipe],
  templateUrl: './event-item-text-outside.component.html',
  styleUrls: ['../../../shared/card-button.css', './event-item-text-outside.component.css'],
})
export class EventItemTextOutsideComponent extends EventItemBase {
  /**
   * An edition without an entry for this card gets the base's fallback, which sets the date format
   * and nothing else.
   */
  protected readonly look = computed(() => this.cardConfig('eventItemTextOutside'));
}
