/*
 * Declares a tile component on top of QueryItemBase and publishes, as a CSS custom property on its
 * host element, whether the look has a title.
 */
import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** A low picture with a title and a line of text. */
@Component({
  selector: 'qz-query-item-half',
  imports: [ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './query-item-half.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    '../card-styles/wide-card.css',
    './query-item-half.component.css',
  ],
  host: { '[style.--qz-fab-button-display]': 'look().interstitialTitle ? "block" : "none"' },
})
export class QueryItemHalfComponent extends QueryItemBase {
  /**
   * Replaces the base's field with a title and a description, and no button label. The value
   * exists only once the base constructor is done.
   */
  protected override readonly placeholder = {
    interstitialTitle: 'Loading',
    interstitialDescription: 'Category',
  };
}
