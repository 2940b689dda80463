/*
 * Derives from the store and the configuration what the toolbar can offer, and passes what the
 * user opens on to the region selection or the navigation. The derived values are signals, so they
 * follow when the regions or the configuration change. The methods keep no state and don't wait
 * for what they start.
 */
import { Component, computed, inject, input, ViewEncapsulation } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { navigateCircleOutline, notificationsOutline, search } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { injectInbox } from '../inbox';

/**
 * The toolbar at the top of every tab's first page. A page adds elements of its own by giving them the attribute
 * `startStart`, `startEnd`, `endStart` or `endEnd`.
 */
@Component({
  selector: 'qz-tabbar-header',
  imports: [IonButton, IonButtons, IonIcon, IonTitle, IonToolbar, TranslatePipe],
  templateUrl: './tabbar-header.component.html',
  styleUrl: './tabbar-header.component.css',
  // The styles also apply to the images that pages project into the toolbar.
  encapsulation: ViewEncapsulation.None,
})
export class TabbarHeaderComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly store = inject(Store);
  private readonly navController = inject(NavController);
  private readonly regionSelection = inject(RegionSelectionService);
  private readonly route = inject(ActivatedRoute);

  readonly title = input<string>();

  protected readonly inbox = injectInbox();
  /**
   * Needs `store` to be declared above it, because field initializers run from top to bottom.
   */
  private readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);
  /**
   * A single region leaves nothing to choose: 0 and 1 give `false`, 2 gives `true`.
   */
  protected readonly canChooseRegion = computed(() => this.regions().length > 1);
  /**
   * Undefined, and so falsy, in a configuration without `tabbarHeader`.
   */
  protected readonly showSearch = computed(
    () => this.saleschannelConfig().APP_CONFIG.components.tabbarHeader?.showSearch,
  );

  constructor() {
    // Registers the icons by name, so that `ion-icon` finds them without fetching an SVG file.
    addIcons({ navigateCircleOutline, notificationsOutline, search });
  }

  openRegionSelection(): void {
    void this.regionSelection.open();
  }

  openSearch(): void {
    // Resolved against the route injected here, so where it leads depends on the page that holds
    // the toolbar.
    void this.navController.navigateForward(['search'], { relativeTo: this.route });
  }

  navigateHome(): void {
    // An absolute path, so the target is the same from whichever page it is called.
    void this.navController.navigateForward('/app/home');
  }
}
