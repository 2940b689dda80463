import { booleanAttribute, Component, input } from '@angular/core';
import type { EventItem } from '@app/core/records';
import type { ShareTemplateType } from '../share-template-type';

/** Follows. */
@Component({ selector: 'qz-event-share', template: '' })
export class EventShareComponent {
  readonly eventItem = input<EventItem>();
  readonly shareButton = input(true, { transform: booleanAttribute });
  readonly showAddFriend = input(true, { transform: booleanAttribute });
  readonly templateType = input<ShareTemplateType>();
}
