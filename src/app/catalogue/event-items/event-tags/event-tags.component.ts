import { Component, computed, input } from '@angular/core';
import type { EventItem } from '@app/core/records';
import { CategoryTagComponent } from '@app/shared/components/category-tag/category-tag.component';
import { PromoTagComponent } from '../../promo-tag/promo-tag.component';
import { categoryTags, promotionChips } from '../event-chips';

/** A card's row of chips: the categories, then the promotions. */
@Component({
  selector: 'qz-event-tags',
  imports: [CategoryTagComponent, PromoTagComponent],
  template: `
    @for (tag of tags(); track tag.id) {
      <qz-category-tag [tag]="tag" />
    }
    @for (promotion of promotions(); track $index) {
      <qz-promo-tag [promotion]="promotion" />
    }
    @for (tag of promotionTags(); track $index) {
      <qz-promo-tag [tag]="tag" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px;
    }

    :host(:empty) {
      display: none;
    }

    /* As small as the categories beside it. */
    qz-promo-tag {
      font-size: 0.75rem;
    }
  `,
})
export class EventTagsComponent {
  readonly item = input.required<EventItem>();
  readonly showCategoryTags = input<boolean>();
  /** The list has an entry for each date, so that a promotion belongs to one date and not to the whole event. */
  readonly showsEachPerformance = input(false);

  protected readonly tags = computed(() => (this.showCategoryTags() ? categoryTags(this.item()) : []));
  protected readonly promotions = computed(() =>
    this.showsEachPerformance() ? promotionChips(this.item().selectedPerformance?.promotions) : [],
  );
  protected readonly promotionTags = computed(() =>
    this.showsEachPerformance() ? [] : promotionChips(this.item().basicEventInfo.promotionTags),
  );
}
