import { DestroyRef, inject, Injectable, injectAsync } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { closeOverlays } from '@app/core/overlays/close-overlays';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import { showToast } from '@app/store/overlays/toast.actions';

/** How long a second press counts as the answer to "Press again to quit". */
const EXIT_WINDOW = 2000;

/** Above all pages, but below Ionic's overlays (100), so that the button still ends a wait that a tap may end. */
const ABOVE_PAGES = 90;

/** What the back button of an Android phone does, and what a browser's does beyond going back. */
@Injectable({ providedIn: 'root' })
export class BackButtonService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);
  private readonly store = inject(Store);
  private readonly appShell = inject(AppShellPort);
  private readonly loadingProvider = inject(LoadingProvider);
  private readonly topOverlay = injectAsync(() =>
    import('./top-overlay.service').then(({ TopOverlayService }) => TopOverlayService),
  );

  private backButtonPressedOnceToExit = false;

  /**
   * A page that wants the button for itself registers with a higher priority. While the user has to wait, nobody gets it:
   * the page must be there when the answer comes.
   */
  subscribeBackButton(): void {
    const { backButton } = this.platform;
    const subscription = backButton.subscribeWithPriority(1, () => this.goBack());
    subscription.add(
      backButton.subscribeWithPriority(ABOVE_PAGES, (passOn) => {
        if (!this.loadingProvider.isUp) passOn();
      }),
    );
    this.destroyRef.onDestroy(() => subscription.unsubscribe());
  }

  closeOverlaysOnBrowserBack(): void {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'popstate'),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => closeOverlays());
  }

  /** First closes what lies over the page, then leaves the page, and on the home tab the app. */
  private async goBack(): Promise<void> {
    const topOverlay = await this.topOverlay();
    if (await topOverlay.dismiss()) return;

    const { url } = this.router;
    if (url !== '/app/home') {
      const hasGoneBack = await this.navController.pop();
      // The first page of another tab, or of a link, has nothing below it.
      if (!hasGoneBack && url.startsWith('/app/')) await this.navController.navigateBack('/app/home');
    } else if (this.backButtonPressedOnceToExit) {
      await this.appShell.exitApp();
    } else {
      this.showExitToast();
      this.backButtonPressedOnceToExit = true;
      setTimeout(() => (this.backButtonPressedOnceToExit = false), EXIT_WINDOW);
    }
  }

  private showExitToast(): void {
    this.store.dispatch(showToast('toast.exit', { duration: EXIT_WINDOW }));
  }
}
