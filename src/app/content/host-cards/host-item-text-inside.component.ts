import { Component } from '@angular/core';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { HostItemBase } from './host-item-base';

/** A host's picture over its name and what it says of itself. */
@Component({
  selector: 'qz-host-item-text-inside',
  imports: [ImageComponent, SafeHtmlPipe],
  templateUrl: './host-item-text-inside.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../../shared/skeleton.css',
    '../card-styles/card.css',
    '../card-styles/host-card.css',
    './host-item-text-inside.component.css',
  ],
})
export class HostItemTextInsideComponent extends HostItemBase {}
