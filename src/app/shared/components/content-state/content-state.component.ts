import { booleanAttribute, Component, computed, effect, inject, input, output } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cloudOfflineOutline, navigateCircleOutline, ticketOutline } from 'ionicons/icons';
import { NetworkPort } from '@app/core/platform/network.port';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { RegionSelectionService } from '../region-selection/region-selection.service';

/** Why there is nothing to show. */
export type ContentState = 'loading' | 'failed' | 'empty';

/**
 * Stands in place of content that a page doesn't have, or at the end of what it has so far. What failed is tried again
 * when the user asks for it, and as soon as the network is back.
 *
 * A page may put in a `placeholder` for the spinner, an `emblem` for the icon, and a button that leads on from "empty".
 */
@Component({
  selector: 'qz-content-state',
  imports: [IonButton, IonIcon, IonSpinner, TranslatePipe],
  templateUrl: './content-state.component.html',
  styleUrl: './content-state.component.css',
})
export class ContentStateComponent {
  private readonly store = inject(Store);
  private readonly session = inject(SessionStatus);

  readonly state = input.required<ContentState>();
  /** The name of an icon that the page has registered, shown in the state "empty". */
  readonly icon = input('ticket-outline');
  /** A translation key, shown in the states "empty" and "failed". */
  readonly heading = input<string>();
  /** A translation key, shown in the state "empty". */
  readonly text = input('loading.empty');
  /** The page fetches nothing before a region is selected. */
  readonly needsRegion = input(false, { transform: booleanAttribute });
  readonly retry = output();

  /** The text for "failed". A page with an id in its address may also be about something that no longer exists. */
  protected readonly failure = inject(ActivatedRoute, { optional: true })?.snapshot?.paramMap?.keys.length
    ? 'loading.failed-or-gone'
    : 'loading.failed';

  protected readonly regionSelection = inject(RegionSelectionService);
  private readonly regionId = this.store.selectSignal(RegionsSelectors.selectSessionRegionId);
  private readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);
  private readonly userInitialized = this.store.selectSignal(AuthSelectors.selectUserInitialized);
  /** Pages fetch only once there are a session and a region. Without both, `state` would stay "loading" for ever. */
  protected readonly shownState = computed((): ContentState | 'without-region' => {
    if (this.state() !== 'loading' || this.regionId() !== undefined) return this.state();
    if (this.session.hasFailed()) return 'failed';
    if (!this.needsRegion() || !this.userInitialized() || this.session.isRequested()) return 'loading';
    return this.regions().length ? 'without-region' : 'failed';
  });

  constructor() {
    addIcons({ cloudOfflineOutline, navigateCircleOutline, ticketOutline });

    const { backOnline$ } = inject(NetworkPort);
    effect((onCleanup) => {
      if (this.state() !== 'failed') return;
      const reconnection = backOnline$.subscribe(() => this.retry.emit());
      onCleanup(() => reconnection.unsubscribe());
    });
  }

  protected tryAgain(): void {
    if (this.session.hasFailed() || this.state() === 'loading') {
      this.store.dispatch(AuthActions.requestCookies());
    }
    if (this.state() === 'failed') this.retry.emit();
  }
}
