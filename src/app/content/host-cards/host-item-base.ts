import { computed, Directive } from '@angular/core';
import { CardBase } from '@app/catalogue/card-base';
import type { Host } from '@app/core/records';
import { hostPicture } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';

/** What the cards of a host in a row have in common: its picture, and the way to its page. */
@Directive({ host: { '[inert]': '!item()' } })
export abstract class HostItemBase extends CardBase<Host> {
  private readonly openInTab = injectOpenInTab();

  protected readonly picture = computed(() => {
    const host = this.item();
    return host && hostPicture(host);
  });

  open(host = this.item()): void {
    if (!host) return;
    if (this.customRoute()) this.qzClick.emit(host);
    else this.openInTab(['host', host.id], { state: { host, route: 'events' } });
  }
}
