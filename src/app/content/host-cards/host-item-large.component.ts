import { Component, computed, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslatePipe } from '@ngx-translate/core';
import type { Host } from '@app/core/records';
import { hostPicture } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';

/** A host in the grid of the host list. Where a tap leads is up to the page. */
@Component({
  selector: 'qz-host-item-large',
  imports: [CardModeDirective, ImageComponent, IonCard, TranslatePipe],
  template: `
    <button type="button" (click)="qzClick.emit(item())">
      <ion-card qzCardMode>
        <qz-img [src]="picture()" />
        @if (!item().hostBasicInfo.hasActiveEvents) {
          <span class="chip">{{ 'host-detail.sold-out' | translate }}</span>
        }
      </ion-card>
      <span class="caption clamp">{{ item().hostBasicInfo.name }}</span>
    </button>
  `,
  styleUrls: [
    '../../shared/card-button.css',
    '../card-styles/card.css',
    '../card-styles/caption-card.css',
    './host-item-large.css',
  ],
})
export class HostItemLargeComponent {
  readonly item = input.required<Host>();
  readonly qzClick = output<Host>();

  protected readonly picture = computed(() => hostPicture(this.item()));
}
