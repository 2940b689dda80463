/*
 * Shows the label of a tag or promotion, or else the lottery text, and hands a colour to the
 * stylesheet through two custom properties on the host. Text and colour are worked out apart, so a
 * tag's label can appear in the promotion's colour.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Promotion, PromotionTag } from '@app/core/records';

/** The chip of a promotion, or of a lottery. */
@Component({
  selector: 'qz-promo-tag',
  imports: [TranslatePipe],
  template: `
    @if (source(); as source) {
      {{ source.tagLabel }}
    } @else if (lotteryAvailable()) {
      {{ 'performance.lottery.promoTag' | translate }}
    }
  `,
  styleUrl: './promo-tag.component.css',
  host: {
    '[style.--qz-color]': 'highlightColor()',
    '[style.--qz-border]': 'highlightColor() && "1px solid " + highlightColor()',
  },
})
export class PromoTagComponent {
  readonly tag = input<PromotionTag>();
  readonly promotion = input<Promotion>();
  readonly lotteryAvailable = input(false);

  protected readonly source = computed(() => this.tag() ?? this.promotion());

  /**
   * Needs both the flag and a colour. Null takes both custom properties off the host.
   */
  protected readonly highlightColor = computed(() => {
    const { highlightOnCalendar, highlightColor } = this.promotion() ?? {};
    return highlightOnCalendar && highlightColor ? highlightColor : null;
  });
}
