import { Component, computed, inject, input, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { QueryItem } from '@app/core/records';
import { holdsEventItems, isEventItem } from '@app/core/records';
import { FilterCategoryGroupPipe } from '@app/shared/pipes/filter-category-group.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { injectSelect } from '@app/store/inject-select';
import { QueryItemsSelectors } from '@app/store/query-items/query-items.selectors';
import type { ContentItem } from '../content-item/component-config';
import { ContentItemComponent } from '../content-item/content-item.component';
import { injectOpenTile } from '../open-tile';
import { selectEntries } from './select-entries';

/** No edition's cards are narrower. */
const NARROWEST_CARD = 160;

/** A tile in a feed: its list as a row of cards under a heading, or itself as one card where it has no list. */
@Component({
  selector: 'qz-category-group',
  imports: [ContentItemComponent, FilterCategoryGroupPipe, IonIcon, SafeHtmlPipe],
  templateUrl: './category-group.component.html',
  styleUrls: ['../../shared/card-button.css', '../section-heading.css', './category-group.component.css'],
})
export class CategoryGroupComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly openTile = injectOpenTile();
  private readonly select = injectSelect();

  readonly categoryGroup = input.required<QueryItem>();

  protected readonly styles = computed(
    () => this.saleschannelConfig().APP_CONFIG.pages.dynamicContentPage?.styles ?? {},
  );
  private readonly categories = this.select(() => selectEntries(this.categoryGroup()));
  protected readonly entries = computed(() => [...this.categories().values()].filter((entry) => !!entry));
  /** A list that turns out to be empty has no row. */
  protected readonly isEmpty = this.select(() => QueryItemsSelectors.isEmpty(this.categoryGroup().id));
  protected readonly showsCount = computed(
    () => holdsEventItems(this.categoryGroup()) && !this.styles().hideEventsTotalCount,
  );
  protected readonly eventsTotalCount = this.select(() => {
    const { id, queryData } = this.categoryGroup();
    return EventItemsSelectors.selectQueryItemEventsTotalCount(id, !!queryData?.allPerformances);
  });

  /** Most rows are never swiped. Until one is, it draws only enough cards to fill the screen held either way. */
  protected readonly limit = signal(Math.ceil(Math.max(screen.width, screen.height) / NARROWEST_CARD) + 1);
  protected readonly placeholders = [1, 2, 3, 4];

  constructor() {
    addIcons({ arrowForward });
  }

  protected open(): void {
    this.openTile(this.categoryGroup(), this.entries());
  }

  protected showAll(): void {
    this.limit.set(Infinity);
  }

  /** A row of dates holds an event once for each of them. */
  protected trackBy(entry: ContentItem): string | number {
    return isEventItem(entry) ? `${entry.id}_${entry.selectedPerformance?.id}` : entry.id;
  }
}
