/*
 * Prepares what the template needs to show an event with one of its dates, and optionally a number
 * of tickets and the status of an entry. Everything is derived from the inputs, so the header has
 * no state of its own and fetches nothing. A click passes through a check before the parent hears
 * of it.
 */
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventItem, Performance, PreOrderStatus } from '@app/core/records';
import { hidesDates } from '@app/core/records';
import { DateBlockComponent } from '@app/event/date-block/date-block.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { LotteryPreorderStatusComponent } from '../lottery-preorder-status/lottery-preorder-status.component';

/** Says which event and which date a page is about. */
@Component({
  selector: 'qz-lottery-date-header',
  imports: [
    DateBlockComponent,
    DateDisplayComponent,
    IonItem,
    IonLabel,
    LotteryPreorderStatusComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './lottery-date-header.component.html',
  styleUrl: './lottery-date-header.component.css',
})
export class LotteryDateHeaderComponent {
  readonly eventItem = input<EventItem>();
  readonly performance = input<Performance>();
  readonly ticketCount = input<number>();
  readonly preOrderStatus = input<PreOrderStatus>();
  /**
   * The transform lets a bare attribute in a template count as true.
   */
  readonly clickable = input(false, { transform: booleanAttribute });
  readonly showYear = input(false, { transform: booleanAttribute });
  readonly qzClick = output();

  /**
   * The event decides this, not the date: an event can keep its dates hidden although a
   * performance is given.
   */
  protected readonly showsDate = computed(() => !hidesDates(this.eventItem()?.basicEventInfo));
  /**
   * Empty as long as there is no event or it names no zone.
   */
  protected readonly timeZoneId = computed(() => this.eventItem()?.basicEventInfo.timeZoneId ?? '');

  /**
   * The item can be clicked in any case, so this check keeps a header that isn't clickable silent.
   */
  protected click(): void {
    if (this.clickable()) this.qzClick.emit();
  }
}
