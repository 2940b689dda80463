/*
 * Brings together three things that arrive independently: the map library, the hosts from the
 * store and, on request, the user's position. The library's state is kept apart from the hosts, so
 * the legend can list them even if no map can be drawn. Hosts are fetched at each signal to do so
 * until the store holds them all. Selecting a host leads to its page or, if it has no active
 * events, to a modal with its details.
 */
import { booleanAttribute, Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { mapOutline, navigateCircleOutline } from 'ionicons/icons';
import { filter } from 'rxjs';
import { TabbarHeaderComponent } from '@app/account/tabbar-header/tabbar-header.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { LocationService } from '@app/core/device/location.service';
import type { LatLng } from '@app/core/platform/map-library.port';
import { MapLibraryPort } from '@app/core/platform/map-library.port';
import type { Host } from '@app/core/records';
import { defaultHostFilter } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { HostItemsSelectors } from '@app/store/host-items/host-items.selectors';
import { HostsActions } from '@app/store/host-items/hosts.actions';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { showToast } from '@app/store/overlays/toast.actions';
import { injectTimeToFetch$ } from '../fetching';
import { HostMarkersComponent } from './host-markers.component';
import { MapLegendComponent } from './map-legend.component';
import { isWithinRestrictions, locationErrorKey } from './map-rules';

/** All hosts on a map, with a legend that works without the map, too. */
@Component({
  selector: 'qz-hosts-map',
  imports: [
    ContentStateComponent,
    HostMarkersComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    MapLegendComponent,
    TabbarHeaderComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './hosts-map.page.html',
  styleUrl: './hosts-map.page.css',
})
export class HostsMapPage {
  private readonly store = inject(Store);
  private readonly openModal = injectOpenModal();
  private readonly openInTab = injectOpenInTab();
  private readonly locationService = inject(LocationService);
  private readonly mapLibrary = inject(MapLibraryPort);

  readonly fromSearch = input(false, { transform: booleanAttribute });

  /**
   * Read once, as the page is created; a later change of the configuration isn't followed. Without
   * options there is no map.
   */
  protected readonly mapOptions = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.mapOptions;
  protected readonly library = signal<'loading' | 'loaded' | 'failed' | 'not-configured'>('loading');
  /**
   * Starts at the configured centre and moves only when a position within the bounds is found.
   */
  protected readonly center = signal(this.mapOptions?.center);
  protected readonly currentPosition = signal<LatLng | undefined>(undefined);
  protected readonly legendVisible = signal(false);

  private readonly hostList = this.store.selectSignal(HostItemsSelectors.selectList);
  protected readonly hosts = computed(() => [...this.hostList().values()]);

  constructor() {
    addIcons({ mapOutline, navigateCircleOutline });
    // Not awaited, since a constructor can't wait. loadLibrary catches a failed load itself, so no
    // rejection is lost.
    void this.loadLibrary();
    // The store may hold some hosts from a row of the feed; the map needs all of them.
    const hasAllHosts = this.store.selectSignal(HostItemsSelectors.loaded);
    // The filter looks at the store anew at each signal. After a failed fetch the next signal
    // tries again, and once the list is complete, later ones are ignored.
    injectTimeToFetch$()
      .pipe(
        filter(() => !hasAllHosts()),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        const queryOptions = { hostFilter: defaultHostFilter(), defaultUri: '/hostscache' };
        this.store.dispatch(HostsActions.fetch({ queryOptions }));
      });
  }

  /**
   * Ends in one of three states. Missing options stop the check before the library is asked for,
   * and together with a load that gives false they mean not configured; a rejected load means
   * failed. Setting the loading state first lets a repeated call replace the earlier result.
   */
  protected async loadLibrary(): Promise<void> {
    this.library.set('loading');
    try {
      this.library.set(this.mapOptions && (await this.mapLibrary.load()) ? 'loaded' : 'not-configured');
    } catch {
      this.library.set('failed');
    }
  }

  protected toggleLegend(): void {
    this.legendVisible.update((isVisible) => !isVisible);
  }

  /**
   * Asks for the position and either follows it or explains why not. A refusal removes the pin but
   * leaves the centre where it was.
   */
  protected async getLocation(): Promise<void> {
    const answer = await this.locationService.getCurrentPosition();
    // The service answers with an error object instead of throwing, and only that object has a
    // code.
    if ('code' in answer) {
      this.currentPosition.set(undefined);
      const key = locationErrorKey(answer.code);
      // Not every code needs a message; without a key the pin goes quietly.
      if (key) this.showToast(key);
      return;
    }
    const position = { lat: answer.coords.latitude, lng: answer.coords.longitude };
    // A position out of bounds is ignored without a word, and an earlier pin stays. With bounds
    // from 47 to 48 north, a latitude of 52.5 ends here.
    if (!isWithinRestrictions(position, this.mapOptions?.restriction)) return;
    this.center.set(position);
    this.currentPosition.set(position);
  }

  /** The page of a host without events would open on an empty list. */
  protected async showHostPage(host: Host): Promise<void> {
    if (!host.hostBasicInfo.hasActiveEvents) return this.openHostInfoPage(host);
    // The host travels along in the navigation state, next to the route of the tab to open.
    this.openInTab(['host', host.id], { state: { host, route: 'events' } });
  }

  /**
   * The detail page is imported only when the modal is opened, so its code needn't load with the
   * map. isModal and embedded tell it to draw itself as a modal with its own header.
   */
  private openHostInfoPage({ id }: Host): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('../host-detail/host-detail.page')).HostDetailPage,
      componentProps: { hostId: id, embedded: false, isModal: true },
    }));
  }

  private showToast(key: string): void {
    this.store.dispatch(showToast(key, { duration: 4000 }));
  }
}
