import { Component, computed } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { parseInZone } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { seasonText } from '../../season-text';
import { EventItemBase } from '../event-item-base';

/** A low card for events that run for days: its date is a range. */
@Component({
  selector: 'qz-event-item-glimmer',
  imports: [ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './event-item-glimmer.component.html',
  styleUrls: ['../../../shared/card-button.css', './event-item-glimmer.component.css'],
  host: { '[style.--image-height.px]': 'config()?.imageHeight ?? 120' },
})
export class EventItemGlimmerComponent extends EventItemBase {
  /** The days of the event. One that ends on its first day, by the device's clock, has no range. */
  protected readonly season = computed(() => {
    const event = this.event();
    if (!event || !this.date()) return '';
    const { performancesStart = '', performancesEnd = '' } = event;
    const [start, end] = [performancesStart, performancesEnd].map((date) => parseInZone(date, 'system'));
    return seasonText(start.hasSame(end, 'day') ? { ...event, performancesEnd: undefined } : event);
  });

  constructor() {
    super();
    addIcons({ chevronForward });
  }
}
