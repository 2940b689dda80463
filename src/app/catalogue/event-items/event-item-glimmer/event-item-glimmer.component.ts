import { Component, computed } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { parseInZone } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemBase } from '../event-item-base';

/** A low card for events that run for days: its date is a range. */
@Component({
  selector: 'qz-event-item-glimmer',
  imports: [DateDisplayComponent, ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './event-item-glimmer.component.html',
  styleUrls: ['../../../shared/card-button.css', './event-item-glimmer.component.css'],
  host: { '[style.--image-height.px]': 'config()?.imageHeight ?? 120' },
})
export class EventItemGlimmerComponent extends EventItemBase {
  /** Missing for an event that ends on its first day. */
  protected readonly lastDay = computed(() => {
    const { performancesStart, performancesEnd } = this.event() ?? {};
    if (!performancesStart || !performancesEnd) return undefined;
    const [start, end] = [performancesStart, performancesEnd].map((date) => parseInZone(date, 'system'));
    return start.hasSame(end, 'day') ? undefined : performancesEnd;
  });

  constructor() {
    super();
    addIcons({ chevronForward });
  }
}
