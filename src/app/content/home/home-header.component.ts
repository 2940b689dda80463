import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { infiniteOutline, notificationsOutline, searchOutline } from 'ionicons/icons';
import { injectInbox } from '@app/account/inbox';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';

/** Greets the user in the region whose events are shown; a tap on the region changes it. */
@Component({
  selector: 'qz-home-header',
  imports: [IonButton, IonIcon, TranslatePipe],
  templateUrl: './home-header.component.html',
  styleUrl: './home-header.component.css',
})
export class HomeHeaderComponent {
  private readonly store = inject(Store);
  private readonly regionSelection = inject(RegionSelectionService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly openInTab = injectOpenInTab();

  protected readonly config = computed(() => this.saleschannelConfig().APP_CONFIG);
  protected readonly inbox = injectInbox();
  protected readonly user = this.store.selectSignal(AuthSelectors.selectUser);
  protected readonly selectedRegion = this.store.selectSignal(RegionsSelectors.selectSelectedRegion);
  private readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);
  protected readonly canChooseRegion = computed(() => this.regions().length > 1);

  constructor() {
    addIcons({ infiniteOutline, notificationsOutline, searchOutline });
  }

  protected openSearch(): void {
    this.openInTab(['search']);
  }

  protected openRegionSelection(): void {
    void this.regionSelection.open({ fromHome: true });
  }
}
