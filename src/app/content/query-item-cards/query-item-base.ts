import { computed, Directive, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { CardBase } from '@app/catalogue/card-base';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { AppearanceInApp, QueryItem } from '@app/core/records';
import { ActionType, toPlainText } from '@app/core/records';
import { injectOpenTile } from '../open-tile';
import { tileColors } from './tile-colors';

/** What the cards of a tile have in common: its colours, and what a tap does. */
@Directive({
  host: {
    '[inert]': '!item()',
    '[style]': 'colors()',
    '[style.--shape]': 'config()?.ratio ? "auto" : null',
  },
})
export abstract class QueryItemBase extends CardBase<QueryItem> {
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly openTile = injectOpenTile();

  /** What the card lays out while it has no tile. */
  protected readonly placeholder: AppearanceInApp = {};

  protected readonly look = computed(() =>
    this.item() ? (this.item()?.appearanceInApp ?? {}) : this.placeholder,
  );
  protected readonly picture = computed(() => this.item()?.images?.[0]);
  /** Names a card that shows no title. */
  protected readonly label = computed(() =>
    this.look().interstitialTitle ? '' : toPlainText(this.item()?.title),
  );
  protected readonly colors = computed(() => {
    const item = this.item();
    return item && tileColors(item);
  });
  protected readonly background = computed(() => `var(--backgroundColor-${this.item()?.id}, transparent)`);

  constructor() {
    super();
    addIcons({ arrowForward });
  }

  open(item = this.item()): void {
    if (!item) return;
    if (item.actionType === ActionType.ExternalRoute) void this.systemBrowser.open(item.externalRoute ?? '');
    else if (this.customRoute()) this.qzClick.emit(item);
    else this.openTile(item, this.items());
  }
}
