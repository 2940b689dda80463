import { booleanAttribute, computed, Directive, inject, input, output } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ContentItemConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, QueryItem } from '@app/core/records';
import { largePicture } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';
import { isPreOrderAvailable } from '@app/shared/pipes/pre-order-available.pipe';
import { seatStateOf } from '../booking-rules';
import { EventService } from '../event.service';
import { presaleStart } from '../presale-start';

/**
 * A row of a list that is grouped by day: an event at its selected performance, and nothing without one. The editions'
 * rows differ only in their view.
 */
@Directive()
export abstract class CalendarListEventItemBase {
  private readonly eventService = inject(EventService);
  private readonly route = inject(ActivatedRoute);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly item = input<EventItem>();
  /** Leaves it to the container what a tap opens. */
  readonly customRoute = input(false, { transform: booleanAttribute });
  /** The current time, from the list. Without it the row shows no lottery and no presale. */
  readonly now = input<DateTime>();
  /** `ContentItemComponent` sets these inputs on every card; a row ignores them. */
  readonly config = input<ContentItemConfig>();
  readonly categoryGroup = input<QueryItem>();

  readonly qzClick = output<EventItem>();

  private readonly performance = computed(() => this.item()?.selectedPerformance);

  protected readonly picture = computed(() => largePicture(this.item()?.basicEventInfo));
  protected readonly showsPromotionsOfPerformance = computed(
    () => this.saleschannelConfig().APP_CONFIG.components.calendarEventItem?.tagDisplayMode !== 'event',
  );

  /** The lottery still takes entries, and this user hasn't one. */
  protected readonly hasOpenLottery = computed(
    () => !this.performance()?.activePreOrder && isPreOrderAvailable(this.performance(), this.now()),
  );
  protected readonly seatState = computed(() => {
    // The lottery may close while the list is open.
    this.now();
    return seatStateOf(this.performance());
  });
  private readonly isBeforePresale = computed(() => {
    const presalesStart = this.performance()?.presalesStart;
    const now = this.now();
    return !!presalesStart && !!now && Date.parse(presalesStart) > now.valueOf();
  });
  /** Formatted anew for another event and when the presale starts, but not at every tick of `now`. */
  protected readonly presale = computed(() => {
    const item = this.item();
    const presalesStart = item?.selectedPerformance?.presalesStart;
    if (!presalesStart || !this.isBeforePresale()) return undefined;
    return presaleStart(presalesStart, item.basicEventInfo.timeZoneId);
  });

  openEvent(item: EventItem): void {
    if (this.customRoute()) {
      this.qzClick.emit(item);
    } else {
      void this.eventService.checkIfPerformanceIsBookableAndRoute(item, item.selectedPerformance, this.route);
    }
  }
}
