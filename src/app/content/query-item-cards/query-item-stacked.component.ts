/*
 * Declares a tile component on top of QueryItemBase that adds four placeholder texts and a name
 * derived from the base's label and look.
 */
import { Component, computed } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { toPlainText } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { QueryItemBase } from './query-item-base';

/** Title, picture, text and button one below the other; on wide screens the picture stands beside them. */
@Component({
  selector: 'qz-query-item-stacked',
  imports: [CardModeDirective, ImageComponent, IonButton, IonCard, SafeHtmlPipe],
  templateUrl: './query-item-stacked.component.html',
  styleUrls: ['../section-heading.css', './query-item-stacked.component.css'],
})
export class QueryItemStackedComponent extends QueryItemBase {
  /**
   * Set only after the base constructor has run, so the base can use it in lazy code such as a
   * computed, but not while constructing.
   */
  protected override readonly placeholder = {
    interstitialTitle: 'Loading',
    interstitialSubtitle: 'Category',
    interstitialDescription: 'Placeholder',
    interstitialCtaButtonLabel: 'Placeholder',
  };
  /**
   * The label wins; an undefined or empty one falls through to the look's title, reduced to plain
   * text.
   */
  protected readonly name = computed(() => this.label() || toPlainText(this.look().interstitialTitle));
}
