import { Component, input, output } from '@angular/core';
import type { EventId, Performance, Quota } from '@app/core/records';
import type { QuotaChoice } from '../quota-choice';

/** Follows. Switches between the quotas of a performance and its regular seats. */
@Component({ selector: 'qz-quota-switcher', template: '' })
export class QuotaSwitcherComponent {
  readonly quotas = input<Quota[]>([]);
  readonly selectedQuota = input<Quota>();
  readonly eventId = input<EventId>();
  readonly performance = input<Performance>();
  readonly fetching = input(false);
  readonly selectQuota = output<QuotaChoice>();
}
