/*
 * Derives what a card shows from its item and opens the event's page. The values are computed
 * signals, so they follow the item and its category group, and are undefined or at a default while
 * there is no item. Subclasses get their display settings through one lookup by name.
 */
import { computed, Directive, inject } from '@angular/core';
import type { EventCardConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem } from '@app/core/records';
import { DEFAULT_PICTURE, hidesDates, SeatState } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { datesOf } from '@app/store/event-items/merge-dates';
import { isInLottery } from '../booking-rules';
import { CardBase } from '../card-base';

/** What the cards of an event have in common: what they show of it, and the way to its page. */
@Directive()
export abstract class EventItemBase extends CardBase<EventItem> {
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly openInTab = injectOpenInTab();

  protected readonly event = computed(() => this.item()?.basicEventInfo);
  protected readonly picture = computed(() => this.event()?.full?.src || DEFAULT_PICTURE);
  protected readonly date = computed(() =>
    hidesDates(this.event()) ? undefined : this.item()?.selectedPerformance?.date,
  );
  protected readonly showsEachPerformance = computed(
    () => !!this.categoryGroup()?.queryData?.allPerformances,
  );
  /** How many seats are left, at the date alone where each has a card. What a lottery still has isn't sold out. */
  protected readonly seatState = computed(() => {
    const item = this.item();
    if (!item) return undefined;
    // Without a selected date the event as a whole is judged, even where each date has a card.
    const date = this.showsEachPerformance() ? item.selectedPerformance : undefined;
    const seatState = date?.seatState ?? item.basicEventInfo.seatState;
    const dates = date ? [date] : datesOf(item);
    // One date in a lottery is enough: a full event then has no seat state, so cards don't call it
    // sold out.
    return seatState === SeatState.FULL && dates.some(isInLottery) ? undefined : seatState;
  });

  /**
   * With a custom route the parent gets the item and nothing is opened. Else the path is
   * performances/12/34, or performances/12 without a selected date.
   */
  openEvent(item: EventItem): void {
    if (this.customRoute()) {
      this.qzClick.emit(item);
      return;
    }
    const performanceId = item.selectedPerformance?.id;
    this.openInTab(['performances', item.id, ...(performanceId ? [performanceId] : [])], {
      queryParams: { preloaded: true },
    });
  }

  protected cardConfig(
    name: 'eventItemFullSize' | 'eventItemTextInside' | 'eventItemTextOutside',
  ): EventCardConfig {
    return this.saleschannelConfig().APP_CONFIG.components[name] ?? { dateFormat: 'EEE, f' };
  }
}
