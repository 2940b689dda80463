import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** The teaser of an article over its picture. */
@Component({
  selector: 'qz-query-item-article',
  imports: [ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './query-item-article.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    '../card-styles/wide-card.css',
    './query-item-article.component.css',
  ],
})
export class QueryItemArticleComponent extends QueryItemBase {
  protected override readonly placeholder = {
    interstitialSubtitle: 'Placeholder',
    interstitialTitle: 'Loading',
    interstitialDescription: 'Category',
    interstitialCtaButtonLabel: 'Placeholder',
  };
}
