import { Component } from '@angular/core';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** A tile that looks like the card of a host. */
@Component({
  selector: 'qz-query-item-host-card',
  imports: [ImageComponent, SafeHtmlPipe],
  templateUrl: './query-item-host-card.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../../shared/skeleton.css',
    '../card-styles/card.css',
    '../card-styles/host-card.css',
  ],
  styles: `
    strong {
      --lines: 2;
    }

    .skeleton.heading {
      width: 60%;
      height: 22px;
    }
  `,
})
export class QueryItemHostCardComponent extends QueryItemBase {}
