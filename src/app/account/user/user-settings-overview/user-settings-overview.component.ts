/*
 * Offers the app's language and region and leads to the settings pages that the configuration
 * doesn't hide. A region change is a single action to the store. A language change is a sequence:
 * show the choice, save it in a customer's profile, store it on the device, then load the app
 * anew. If a step fails, the sequence stops, the user is told in a toast and the former language
 * is shown again.
 */
import { Component, computed, inject, model } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { RegionId, User } from '@app/core/records';
import { StorageKey } from '@app/core/storage/storage-key';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';
import { ProfileActions } from '@app/store/user/profile.actions';
import { AppUpdateComponent } from '../app-update/app-update.component';

/** The app's own settings in the user tab: language, region, and the ways to the settings pages. */
@Component({
  selector: 'qz-user-settings-overview',
  imports: [AppUpdateComponent, IonItem, IonLabel, IonList, IonSelect, IonSelectOption, TranslatePipe],
  templateUrl: './user-settings-overview.component.html',
})
export class UserSettingsOverviewComponent {
  /**
   * Comes before the selected signals, which need it while the fields are initialised in order.
   */
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly storage = inject(StorageService);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly webView = inject(WebViewPort);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  /**
   * Starts with the locale the app is running in and falls back to the configured default when
   * none is set. It changes on a choice before anything is saved, so during a change it can be
   * ahead of the stored language.
   */
  readonly language = model(globalThis.__localeId__ ?? this.saleschannelConfig().LANGUAGE.DEFAULT_LANGUAGE);

  protected readonly languages = computed(() => this.saleschannelConfig().LANGUAGE.SUPPORTED_LANGUAGES);
  protected readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);
  protected readonly regionId = this.store.selectSignal(RegionsSelectors.selectSelectedRegionId);
  protected readonly regionChooser = { translucent: true, cssClass: 'scroll-shadow' };
  /**
   * A page is shown unless its configuration says `hide`, so without any settings configuration
   * all three appear. With `privacy.hide` true, for example, the display and notification pages
   * remain, in this order.
   */
  protected readonly settingsPages = computed(() => {
    const { display, notifications, privacy } = this.saleschannelConfig().APP_CONFIG.pages.settings ?? {};
    return [
      { path: 'display-settings', title: 'user.display.title', isHidden: display?.hide },
      { path: 'notification-settings', title: 'user.notifications.title', isHidden: notifications?.hide },
      { path: 'privacy-settings', title: 'user.privacy.title', isHidden: privacy?.hide },
    ].filter(({ isHidden }) => !isHidden);
  });

  constructor() {
    addIcons({ informationCircleOutline });
  }

  protected openGeneralInfo(): void {
    const options = { subHeader: 'user.notifications.general', buttons: ['OK'] };
    this.store.dispatch(AlertActions.create({ options }));
  }

  /**
   * The app restarts in the chosen language. The back end's mails follow the profile, so the profile is saved first.
   */
  protected async changeLanguage(language: string): Promise<void> {
    // Kept for the way back, since the next line overwrites it.
    const current = this.language();
    // Set at once, and not just on success: if the signal still held the old value, setting it
    // back after a failure would be no change and would notify nobody.
    this.language.set(language);
    // Not awaited, so saving doesn't wait for the overlay. The component itself is passed as the
    // owner, and the dismissal below has to pass the same one.
    void this.loadingProvider.present({}, this);
    try {
      const user = this.user();
      // Visitors skip this step. A refusal throws, so the device's language isn't stored and the
      // app isn't restarted while the profile still has the old one.
      if (user?.authenticated) await this.saveInProfile({ ...user, locale: language });
      // Has to be finished before the load below, which leaves the running app; a write still
      // under way could be lost.
      await this.storage.set(StorageKey.KEY_LANGUAGE, language);
      // The overlay isn't dismissed on this path and stays up while the app is being replaced.
      this.webView.load(globalThis.initialHref ?? 'app/home');
    } catch {
      // Every failure in the sequence arrives here, whether from the profile, the storage or the
      // load. The overlay is removed first, so that the toast isn't shown beneath it.
      await this.loadingProvider.dismiss(this);
      this.store.dispatch(showToast('user.language.error'));
      this.language.set(current);
    }
  }

  protected changeRegion(regionId: RegionId): void {
    // Choosing the region that is already selected would otherwise count as a change made by the
    // user.
    if (regionId === this.regionId()) return;
    this.store.dispatch(RegionActions.set({ regionId, userChangedRegion: true }));
  }

  protected openSettings(path: string): void {
    void this.navController.navigateForward([path], { relativeTo: this.route });
  }

  /**
   * Turns the store's answer into a promise that rejects on refusal, so `changeLanguage` can treat
   * it like the failing of any other step. The whole user record is sent, with the new locale
   * already in it.
   */
  private async saveInProfile(user: User): Promise<void> {
    const { updateLanguage, updateLanguageSuccess, updateLanguageError } = ProfileActions;
    const answer = await this.ask(updateLanguage({ user }), [updateLanguageSuccess, updateLanguageError]);
    // Compares with success instead of looking for the error, so a missing answer is treated as a
    // refusal too.
    if (answer?.type !== updateLanguageSuccess.type) throw new Error('The profile keeps its language.');
  }
}
