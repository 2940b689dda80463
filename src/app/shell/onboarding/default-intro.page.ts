/*
 * Shows the slides that the configuration holds and ends on the home page, after offering a choice
 * of region to those who need one. Without slides the page leaves by itself, as soon as the
 * session has settled or patience runs out. Either way goToHome does the leaving: it notes the
 * onboarding as shown, opens the region chooser or finishes the onboarding, and then has dismiss
 * open the home page and reset the status bar.
 */
import { AsyncPipe } from '@angular/common';
import { Component, computed, DestroyRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewDidEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import type { Subscription } from 'rxjs';
import { BehaviorSubject, merge, take, timer } from 'rxjs';
import { LegalTextService } from '@app/account/legal-text/legal-text.service';
import { OnboardingService } from '@app/account/onboarding.service';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { inTime } from '@app/core/platform/patience';
import { RUNTIME } from '@app/core/platform/runtime';
import { StatusBarPort } from '@app/core/platform/status-bar.port';
import { LegalTextType } from '@app/core/records';
import { SessionStatus } from '@app/core/session/session-status';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { RegionSelectionService } from '@app/shared/components/region-selection/region-selection.service';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { LocalePipe } from '@app/shared/pipes/locale.pipe';
import { PlatformPipe } from '@app/shared/pipes/platform.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RegionsSelectors } from '@app/store/regions/regions.selectors';

/** How long newcomers wait for the regions that they may choose from. */
const PATIENCE_MS = 10_000;

/** The onboarding of an edition without a page of its own: the slides of its configuration. */
@Component({
  selector: 'qz-intro',
  imports: [
    AsyncPipe,
    ContentStateComponent,
    FooterComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonToolbar,
    LocalePipe,
    PlatformPipe,
    SwiperComponent,
    TranslatePipe,
  ],
  templateUrl: './default-intro.page.html',
  styleUrl: './default-intro.page.css',
})
export class DefaultIntroPage implements ViewDidEnter {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly store = inject(Store);
  private readonly onboarding = inject(OnboardingService);
  private readonly legalTextService = inject(LegalTextService);
  private readonly regionSelection = inject(RegionSelectionService);
  private readonly statusBar = inject(StatusBarPort);
  private readonly session = inject(SessionStatus);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Not required, unlike in a page whose slides are fixed, so both uses below have to cope with
   * undefined.
   */
  private readonly swiper = viewChild(SwiperComponent);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  private readonly regions = this.store.selectSignal(RegionsSelectors.selectAvailableRegions);

  protected readonly swiperOptions = { slidesPerView: 1, cssMode: true, pagination: { clickable: true } };
  protected readonly isTablet = this.runtime.isTablet;
  protected readonly isEnd$ = new BehaviorSubject(false);
  /**
   * The setting need not be a list. Any other value, such as true, counts as no slides.
   */
  protected readonly slides = computed(() => {
    const { onboarding } = this.saleschannelConfig().APP_CONFIG;
    return Array.isArray(onboarding) ? onboarding : [];
  });

  private readonly darkStatusBar?: Subscription;
  private leaving = false;

  constructor() {
    addIcons({ arrowForward });
    this.onboarding.hideSplashScreen();
    if (this.runtime.isNative) {
      // The subscription is kept because the page may be left within this second, and dismiss then
      // has to cancel the change.
      this.darkStatusBar = timer(1000).subscribe(() => void this.statusBar.setStyle('DARK'));
    }
  }

  /** An edition without slides has nothing to show here. The regions to choose from come with the session. */
  ionViewDidEnter(): void {
    // With slides, the user decides when to leave.
    if (this.slides().length) return;
    // Whichever comes first counts, and take(1) drops the other, so the page leaves once. The
    // DestroyRef is passed in because this hook runs outside the injection context.
    merge(this.session.settled$, timer(PATIENCE_MS))
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => void this.goToHome());
  }

  protected goToNextSlide(): void {
    this.swiper()?.slideNext();
  }

  protected onSlideChange(): void {
    // The template reads this through a stream, so it has to be pushed on each change of slide.
    // Without a swiper it stays false.
    this.isEnd$.next(this.swiper()?.isEnd ?? false);
  }

  protected async goToHome(): Promise<void> {
    // A second tap, or the timer during a tap, must not open a second chooser or navigate twice.
    if (this.leaving) return;
    this.leaving = true;
    try {
      await this.onboarding.markAsShown();
      // Two regions and no sign-in open the chooser. A single region leaves nothing to choose, and
      // signed-in users go straight on.
      if (!this.authenticated() && this.regions().length > 1) {
        // It lies over the home page, and finishes the onboarding when it closes.
        const chooser = this.regionSelection.open(
          { fromIntro: true },
          'modal-wrapper-intro-region-selection',
        );
        // If its code can't be downloaded, the region can also be chosen later.
        await inTime(chooser).catch(() => this.onboarding.finish());
      } else this.onboarding.finish();
      // Runs in both cases. After the chooser has opened, the home page is put beneath it without
      // waiting for a choice.
      await this.dismiss();
    } finally {
      this.leaving = false;
    }
  }

  protected openDs(): void {
    void this.legalTextService.open(LegalTextType.PRIVACY_POLICY);
  }

  private async dismiss(): Promise<void> {
    // The home page comes first, so the bar changes back only when this page is gone. The timer is
    // cancelled before the light style is set, or it could turn the bar dark again on the home
    // page.
    await this.onboarding.openHomePage();
    this.darkStatusBar?.unsubscribe();
    if (this.runtime.isNative) await this.statusBar.setStyle('LIGHT');
  }
}
