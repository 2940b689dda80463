/*
 * Prepares the large card from the values that event cards share, with a larger picture. The seat
 * state leads to the sold-out mark or to the popular label, never to both. The head counts don't
 * depend on it, so they can stand beside the sold-out mark.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { largePicture, SeatState } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { FavouriteButtonComponent } from '../../favourite-button/favourite-button.component';
import { DemandChipsComponent } from '../demand-chips/demand-chips.component';
import { attendanceCounts } from '../event-chips';
import { EventItemBase } from '../event-item-base';
import { EventTagsComponent } from '../event-tags/event-tags.component';

/** The large card of event lists. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name that editions' own styles use
  selector: 'event-item-full-size',
  imports: [
    DateDisplayComponent,
    DemandChipsComponent,
    EventTagsComponent,
    FavouriteButtonComponent,
    ImageComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './event-item-full-size.component.html',
  styleUrls: ['../../../shared/card-button.css', './event-item-full-size.component.css'],
})
export class EventItemFullSizeComponent extends EventItemBase {
  readonly showDate = input(true, { transform: booleanAttribute });

  /**
   * Read once when the card is created, so it doesn't follow a later change of the window's width.
   */
  protected readonly innerWidth = window.innerWidth;
  protected readonly edition = computed(() => this.saleschannelConfig().APP_CONFIG);
  protected readonly look = computed(() => this.cardConfig('eventItemFullSize'));
  /**
   * Takes the place of the base's picture, which has the normal size.
   */
  protected override readonly picture = computed(() => largePicture(this.event()));
  protected readonly isSoldOut = computed(() => this.seatState() === SeatState.FULL);
  protected readonly popular = computed(() =>
    this.seatState() === SeatState.LOW ? 'performance.popular' : undefined,
  );
  /**
   * A lower limit of 0 lets a count of 0 through, so it is dropped here: 238 attending and 0
   * interested leave just the 238.
   */
  protected readonly counts = computed(() =>
    attendanceCounts(this.item()?.additionalEventInfo, this.edition()).filter(({ count }) => count > 0),
  );
}
