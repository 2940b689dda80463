import { Component, input } from '@angular/core';
import type { EventItem } from '@app/core/records';
import type { ShareTemplateType } from '../share-template-type';

/** Follows. */
@Component({ selector: 'qz-share-fab', template: '' })
export class ShareFabComponent {
  readonly eventItem = input.required<EventItem>();
  readonly templateType = input<ShareTemplateType>();
}
