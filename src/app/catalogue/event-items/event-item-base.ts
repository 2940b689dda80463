import { booleanAttribute, computed, Directive, inject, input, output } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { ContentItemConfig, EventCardConfig } from '@app/core/config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventItem, QueryItem } from '@app/core/records';
import { DEFAULT_PICTURE, PerformanceComponents } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';

/** What the cards of an event have in common: their inputs, and the way to the event's page. */
@Directive()
export abstract class EventItemBase {
  protected readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly routerService = inject(RouterService);

  /** Missing while the list is still loading. */
  readonly item = input<EventItem>();
  /** The whole row that the card belongs to. */
  readonly items = input<readonly EventItem[]>();
  /** The parent takes care of taps. */
  readonly customRoute = input(false, { transform: booleanAttribute });
  readonly config = input<ContentItemConfig>();
  /** The tile whose events the row shows. */
  readonly categoryGroup = input<QueryItem>();

  readonly qzClick = output<EventItem>();

  protected readonly event = computed(() => this.item()?.basicEventInfo);
  protected readonly picture = computed(() => this.event()?.full?.src || DEFAULT_PICTURE);
  /** Some events keep their dates to themselves. */
  protected readonly date = computed(() =>
    this.event()?.hiddenComponents?.includes(PerformanceComponents.DATES_CONTAINER)
      ? undefined
      : this.item()?.selectedPerformance?.date,
  );
  protected readonly showsEachPerformance = computed(
    () => !!this.categoryGroup()?.queryData?.allPerformances,
  );

  openEvent(item: EventItem): void {
    if (this.customRoute()) {
      this.qzClick.emit(item);
      return;
    }
    const performanceId = item.selectedPerformance?.id;
    void this.navController.navigateForward(
      [this.routerService.getPrefix(), 'performances', item.id, ...(performanceId ? [performanceId] : [])],
      { relativeTo: this.route, queryParams: { preloaded: true } },
    );
  }

  protected cardConfig(
    name: 'eventItemFullSize' | 'eventItemTextInside' | 'eventItemTextOutside',
  ): EventCardConfig {
    return this.saleschannelConfig().APP_CONFIG.components[name] ?? { dateFormat: 'EEE, f' };
  }
}
