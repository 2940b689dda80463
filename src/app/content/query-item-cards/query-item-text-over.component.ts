/*
 * Declares a tile component on top of QueryItemBase and computes the colour of its title from the
 * tile's id.
 */
import { Component, computed } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** A title on a picture or on a plain colour. */
@Component({
  selector: 'qz-query-item-text-over',
  imports: [ImageComponent, IonIcon, SafeHtmlPipe],
  templateUrl: './query-item-text-over.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    './query-item-text-over.component.css',
  ],
})
export class QueryItemTextOverComponent extends QueryItemBase {
  /**
   * For tile 5 this is var(--color-5, currentcolor). tileColors sets that property only for a
   * light background, so otherwise the inherited colour stays.
   */
  protected readonly titleColor = computed(() => `var(--color-${this.item()?.id}, currentcolor)`);
}
