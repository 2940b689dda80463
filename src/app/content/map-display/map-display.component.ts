import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { MapNavigatorService } from '@app/core/device/map-navigator.service';
import { ImageComponent } from '@app/shared/media/image/image.component';

/** An address and a picture of the map around it. A tap on either hands the address to a navigation app. */
@Component({
  selector: 'qz-map-display',
  imports: [ImageComponent, IonIcon, TranslatePipe],
  template: `
    <button type="button" class="address" (click)="toAddress()">
      <strong>{{ 'ticket-single.address' | translate }}</strong>
      <span>{{ address() }}</span>
      <ion-icon name="arrow-forward" aria-hidden="true" />
    </button>
    @if (imgSrc(); as src) {
      <button type="button" class="map" [attr.aria-label]="'button.map' | translate" (click)="toAddress()">
        <qz-img shape="rounded" [src]="src" />
      </button>
    }
  `,
  styleUrls: ['../../shared/card-button.css', './map-display.component.css'],
})
export class MapDisplayComponent {
  private readonly mapNavigator = inject(MapNavigatorService);

  readonly imgSrc = input<string>();
  readonly address = input<string>();

  constructor() {
    addIcons({ arrowForward });
  }

  protected toAddress(): void {
    const address = this.address();
    if (address) void this.mapNavigator.openMap(address);
  }
}
