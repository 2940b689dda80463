import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectText } from '@app/core/overlays/inject-text';
import { RUNTIME } from '@app/core/platform/runtime';
import { SplashScreenPort } from '@app/core/platform/splash-screen.port';
import { asHtml } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { IntroActions } from '@app/store/app/intro.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { showToast } from '@app/store/overlays/toast.actions';

const INTRO_SHOWN = 'intro-shown';

/** Tells whether the onboarding is still to be shown, and finishes it. */
@Injectable({ providedIn: 'root' })
export class OnboardingService {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly storage = inject(StorageService);
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly navController = inject(NavController);
  private readonly runtime = inject(RUNTIME);
  private readonly splashScreen = inject(SplashScreenPort);
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  /** The onboarding is shown at every start until the user has left it once. */
  async isDue(): Promise<boolean> {
    const { onboarding } = this.saleschannelConfig().APP_CONFIG;
    return Boolean(onboarding) && !(await this.storage.get<boolean>(INTRO_SHOWN));
  }

  /** The page gets a moment to paint before the native splash screen goes. */
  hideSplashScreen(): void {
    if (this.runtime.isNative) setTimeout(() => void this.splashScreen.hide(), 500);
  }

  /** On a phone without room for this, the onboarding comes again at the next start. */
  markAsShown(): Promise<void> {
    return this.storage.set(INTRO_SHOWN, true).catch(() => undefined);
  }

  /** Ends the onboarding, and welcomes a signed-in user by name. */
  finish(): void {
    const { authenticated, firstname } = this.user() ?? {};
    if (authenticated && firstname) {
      const message = this.text('intro.toast.welcome', { name: asHtml(firstname) });
      this.store.dispatch(showToast(message));
    }
    this.store.dispatch(IntroActions.introFinished());
  }

  /** The back button does not lead from the home page to the onboarding. */
  async openHomePage(): Promise<void> {
    await this.navController.navigateRoot('/app/home', { replaceUrl: true });
  }
}
