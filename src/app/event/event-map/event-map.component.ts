import { Component, input } from '@angular/core';
import type { HostId } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-event-map', template: '' })
export class EventMapComponent {
  readonly hostId = input<HostId>();
  readonly hostName = input<string>();
  readonly address = input<string>();
  readonly mapSrc = input<string>();
}
