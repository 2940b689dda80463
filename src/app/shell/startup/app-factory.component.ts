import { Location } from '@angular/common';
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Platform } from '@ionic/angular/platform';
import { Store } from '@ngrx/store';
import { OnboardingService } from '@app/account/onboarding.service';
import { BranchProvider } from '@app/community/branch.provider';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import { connectSimulator } from '@app/core/config/connect-simulator';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { allowEnterInAlerts } from '@app/core/overlays/enter-in-alerts';
import { releaseAppAfterOverlays } from '@app/core/overlays/release-app';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { RUNTIME } from '@app/core/platform/runtime';
import { keepFocus } from '@app/core/routing/keep-focus';
import { nextTask } from '@app/core/streams';
import { IntroActions } from '@app/store/app/intro.actions';
import { NativeShellActions } from '@app/store/app/native-shell.actions';
import { AuthActions } from '@app/store/auth/auth.actions';
import { DeepLinkActions } from '@app/store/deep-link/deep-link.actions';
import { DeadEndService } from '../routes/dead-end.service';
import { BackButtonService } from './back-button.service';
import { ConnectionService } from './connection.service';
import { DownloadFailureService } from './download-failure.service';
import { followTranslation } from './follow-translation';
import { LinkClickService } from './link-click.service';
import { loadBookingAhead } from './load-booking-ahead';
import { ScreenService } from './screen.service';

/** The shell around every page. It starts what runs as long as the app, and chooses the first page. */
@Component({
  selector: 'qz-app-factory',
  imports: [IonApp, IonRouterOutlet],
  template: `<ion-app><ion-router-outlet (activate)="removeSplash()" /></ion-app>`,
})
export class AppFactoryComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly store = inject(Store);
  private readonly onboarding = inject(OnboardingService);
  private readonly branch = inject(BranchProvider);
  private readonly cleverTap = inject(CleverTapProvider);
  private readonly screen = inject(ScreenService);

  constructor() {
    globalThis.initialHref = 'app/home';
    const { AppName, SALESCHANNEL } = this.saleschannelConfig();
    if (AppName) document.title = AppName;
    document.body.dataset['saleschannel'] = SALESCHANNEL;
    document.documentElement.classList.toggle('is-ios', this.runtime.platform === 'ios');

    const backButton = inject(BackButtonService);
    backButton.subscribeBackButton();
    backButton.closeOverlaysOnBrowserBack();
    inject(LinkClickService).overrideSystemLinkBehaviour();
    inject(DeadEndService).watch();
    inject(DownloadFailureService).watch();
    releaseAppAfterOverlays();
    allowEnterInAlerts();
    keepFocus();
    followTranslation();
    loadBookingAhead();
    void inject(ConnectionService).watch();
    inject(AppShellPort)
      .stateChanges$.pipe(takeUntilDestroyed())
      .subscribe((appState) => this.store.dispatch(NativeShellActions.appStateChange({ appState })));

    void this.initializeApp();
  }

  /** index.html shows the logo behind the app, so that the screen isn't empty until a page is ready. */
  protected removeSplash(): void {
    document.querySelector('.splash')?.remove();
  }

  private async initializeApp(): Promise<void> {
    await this.platform.ready();
    this.branch.init();
    this.cleverTap.init();
    this.cleverTap.notifyDeviceReady();
    if (this.saleschannelConfig().simulator) connectSimulator(this.saleschannelConfig);
    if (this.runtime.isNative) void this.screen.prepareScreen();

    const isOnboardingDue = await this.onboarding.isDue();
    if (!isOnboardingDue) this.store.dispatch(IntroActions.introFinished());
    this.store.dispatch(AuthActions.requestCookies());

    // The request is on its way before the first page is built.
    await nextTask();
    this.openFirstPage(isOnboardingDue);
  }

  /** The router waits for this decision: a newcomer does not load the home page behind the onboarding. */
  private openFirstPage(isOnboardingDue: boolean): void {
    if (isOnboardingDue) {
      this.keepAddress();
      void this.router.navigateByUrl('/intro', { replaceUrl: true });
    }
    this.router.initialNavigation();
  }

  /**
   * Newcomers who came for a certain page find it behind the onboarding, like those who follow a link in the native app. An
   * address needs no session: with a slow one, the page would take the place of what they have chosen meanwhile.
   */
  private keepAddress(): void {
    const deeplinkUrl = this.location.path();
    if (/^(\/?|\/intro|\/app\/home)(\?|$)/.test(deeplinkUrl)) return;
    this.store.dispatch(DeepLinkActions.saveDeepLinkData({ deepLinkData: { deeplinkUrl } }));
  }
}
