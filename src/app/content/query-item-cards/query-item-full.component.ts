/*
 * Declares a tile component whose state and behaviour come from QueryItemBase; its own share is
 * the template, the styles and the placeholder texts.
 */
import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** A large picture with a title and a call to action. */
@Component({
  selector: 'qz-query-item-full',
  imports: [ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './query-item-full.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    '../card-styles/wide-card.css',
    './query-item-full.component.css',
  ],
})
export class QueryItemFullComponent extends QueryItemBase {
  /**
   * Overrides the base's field. Subclass fields are set after the base constructor has run, so
   * code in that constructor can't see these texts yet.
   */
  protected override readonly placeholder = {
    interstitialTitle: 'Loading',
    interstitialCtaButtonLabel: 'Category',
  };
}
