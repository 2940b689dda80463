/*
 * Renders a button with a picture area and a caption. The picture component is there while the
 * tile is missing or when it has a picture; a tile without one shows just its background colour.
 */
import { Component, computed } from '@angular/core';
import { toPlainText } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { QueryItemBase } from './query-item-base';

/** A picture with its title below. */
@Component({
  selector: 'qz-query-item-text-outside',
  imports: [ImageComponent],
  template: `
    <button type="button" (click)="open()">
      <span class="picture" [style.background-color]="background()">
        @if (picture() || !item()) {
          <qz-img [src]="picture()" [transparent]="!!look().backgroundColor" />
        }
      </span>
      <span class="caption clamp">{{ title() }}</span>
    </button>
  `,
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/picture-card.css',
    '../card-styles/caption-card.css',
    '../card-styles/wide-card.css',
  ],
})
export class QueryItemTextOutsideComponent extends QueryItemBase {
  /**
   * Interpolation escapes markup, so tags left in the title would show up as characters in the
   * caption.
   */
  protected readonly title = computed(() => toPlainText(this.item()?.title));
}
