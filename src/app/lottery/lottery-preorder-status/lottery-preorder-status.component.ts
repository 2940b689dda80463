/*
 * Shows an icon and a translated title for a status. The title's key is built from the status, so
 * COMPLETED gives preorder.status.COMPLETED.title, and nothing is rendered if the known pipe
 * yields no title for it. The host's class comes from the same status by way of STATUS_GROUPS.
 */
import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import type { PreOrderStatus } from '@app/core/records';
import { STATUS_GROUPS } from '@app/core/records';
import { KnownPipe } from '@app/shared/pipes/known.pipe';

/** How the user's entry in a ticket lottery stands. An edition may tint the ticket by the entry's class. */
@Component({
  selector: 'qz-lottery-preorder-status',
  imports: [IonIcon, KnownPipe, TranslatePipe],
  template: `
    @let title = 'preorder.status.' + status() + '.title' | known;
    @if (title) {
      <ion-icon src="assets/images/event/lottery.svg" aria-label="Lottery Ticket" />
      {{ title | translate }}
    }
  `,
  styles: `
    :host {
      display: block;
      font-size: 0.75rem;
      font-weight: 700;
      text-transform: uppercase;
    }

    ion-icon {
      font-size: 1.25rem;
      vertical-align: middle;
    }
  `,
  host: { '[class]': 'group()' },
})
export class LotteryPreorderStatusComponent {
  readonly status = input<PreOrderStatus>();

  protected readonly group = computed(() => {
    const status = this.status();
    // Without a status this is undefined, and the host gets no class.
    return status && STATUS_GROUPS[status];
  });
}
