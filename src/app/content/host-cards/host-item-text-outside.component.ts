import { Component } from '@angular/core';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { HostItemBase } from './host-item-base';

/** A host's picture with its name below. */
@Component({
  selector: 'qz-host-item-text-outside',
  imports: [ImageComponent],
  template: `
    <button type="button" (click)="open()">
      <span class="picture"><qz-img [src]="picture()" /></span>
      <span class="caption clamp">{{ item()?.hostBasicInfo?.name }}</span>
    </button>
  `,
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    '../card-styles/caption-card.css',
  ],
})
export class HostItemTextOutsideComponent extends HostItemBase {}
