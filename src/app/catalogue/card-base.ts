import { booleanAttribute, Directive, input, output } from '@angular/core';
import type { ContentItemConfig } from '@app/core/config/saleschannel-config';
import type { QueryItem } from '@app/core/records';

/** The inputs that `ContentItemComponent` sets on every card. */
@Directive()
export abstract class CardBase<Item> {
  /** Missing while the list is still loading. */
  readonly item = input<Item>();
  /** The whole row that the card belongs to. */
  readonly items = input<readonly Item[]>();
  /** The parent takes care of taps. */
  readonly customRoute = input(false, { transform: booleanAttribute });
  readonly config = input<ContentItemConfig>();
  /** The tile whose list the row shows. */
  readonly categoryGroup = input<QueryItem>();

  readonly qzClick = output<Item>();
}
