/*
 * Shows the place of an event from optional inputs and turns taps into navigation. The host's
 * details go through the modal opener with a page that is loaded on demand, while the map goes to
 * the navigator service with the address. Both handlers read the inputs when they run, so they
 * work with the current values.
 */
import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { navigateCircleOutline } from 'ionicons/icons';
import { iconSource } from '@app/core/config/icon-source';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { MapNavigatorService } from '@app/core/device/map-navigator.service';
import type { HostId } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { SectionHeadingComponent } from '../section-heading/section-heading.component';

/** Where an event takes place: the host, about whom a tap tells more, and a map that leads there. */
@Component({
  selector: 'qz-event-map',
  imports: [ImageComponent, IonItem, IonLabel, SectionHeadingComponent, TranslatePipe],
  templateUrl: './event-map.component.html',
  styleUrl: './event-map.component.css',
})
export class EventMapComponent {
  private readonly openModal = injectOpenModal();
  private readonly mapNavigator = inject(MapNavigatorService);

  readonly hostId = input<HostId>();
  readonly hostName = input<string>();
  readonly address = input<string>();
  readonly mapSrc = input<string>();

  /**
   * Read once at creation, so a later change of the configuration doesn't reach an existing
   * instance. Without a configured `map` icon it falls back to the name that the constructor
   * registers.
   */
  protected readonly icon =
    iconSource(inject(SALESCHANNEL_CONFIG)().APP_CONFIG.icons.map) ?? 'navigate-circle-outline';

  constructor() {
    addIcons({ navigateCircleOutline });
  }

  protected openHostInfoPage(): Promise<void> {
    // The import sits inside the callback, which keeps the page's code out of this component's own
    // bundle.
    return this.openModal(async () => ({
      component: (await import('@app/content/host-detail/host-detail.page')).HostDetailPage,
      componentProps: { hostId: this.hostId(), embedded: false, isModal: true },
    }));
  }

  protected openMap(): void {
    const address = this.address();
    // An undefined or empty address makes the call do nothing. Nothing waits for the outcome of
    // the opening.
    if (address) void this.mapNavigator.openMap(address);
  }
}
