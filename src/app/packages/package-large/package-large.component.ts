/*
 * Draws a package as one large button and emits that package on a tap, whether it is sold out or
 * not. All it shows is computed from the `item` input. Without a title the whole block of texts is
 * left out, subtitles included, while the badge for a sold-out package doesn't depend on it.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslatePipe } from '@ngx-translate/core';
import type { Package } from '@app/core/records';
import { DEFAULT_PICTURE, PackageItemStatus } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';

/** The card of a package: its picture under its title. Where a tap leads is up to the page. */
@Component({
  selector: 'qz-package-large',
  imports: [CardModeDirective, ImageComponent, IonCard, TranslatePipe],
  template: `
    <button type="button" (click)="qzClick.emit(item())">
      <ion-card qzCardMode>
        <qz-img [src]="picture()" />
        @if (item().title; as title) {
          <span class="texts">
            <strong>{{ title }}</strong>
            @for (line of lines(); track $index) {
              <span>{{ line }}</span>
            }
          </span>
        }
        @if (isSoldOut()) {
          <span class="badge">{{ 'package.info.button.footer.sold-out' | translate }}</span>
        }
      </ion-card>
    </button>
  `,
  styleUrls: ['../../shared/card-button.css', './package-large.component.css'],
})
export class PackageLargeComponent {
  readonly item = input.required<Package>();
  readonly qzClick = output<Package>();

  /**
   * `||` also replaces an empty `src`, not just a missing picture.
   */
  protected readonly picture = computed(() => this.item().images?.[0]?.src || DEFAULT_PICTURE);
  /**
   * Empty subtitles are dropped so that they leave no blank line: if the second is missing, the
   * third follows directly on the first.
   */
  protected readonly lines = computed(() => {
    const { listSubtitle1, listSubtitle2, listSubtitle3 } = this.item();
    return [listSubtitle1, listSubtitle2, listSubtitle3].filter(Boolean);
  });
  protected readonly isSoldOut = computed(() => this.item().status === PackageItemStatus.UNAVAILABLE);
}
