import { Component, computed, inject, Injector, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { RouterService } from '@app/core/routing/router.service';
import { whenDownloadsRest } from '@app/core/streams';
import { EventPages } from '@app/event/event-pages';
import { ticketDetailsModule } from '../routes/lazy-pages';
import { tabRoutes } from '../routes/tab-routes';
import { TabsComponent } from './tabs.component';

/** What the user sees around every tab page: the edition's tab bar, and a stack of pages for each tab. */
@Component({
  selector: 'qz-app-container',
  imports: [IonTabBar, IonTabButton, TabsComponent, TranslatePipe],
  templateUrl: './app-container.component.html',
  styleUrl: './app-container.component.css',
})
export class AppContainerComponent {
  private readonly injector = inject(Injector);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly routerService = inject(RouterService);

  protected readonly tabs = computed(() =>
    Object.values(this.saleschannelConfig().APP_CONFIG.tabs ?? {}).map((tab) => ({
      ...tab,
      icon: imageOf(tab.icon),
      iconActive: tab.iconActive && imageOf(tab.iconActive),
    })),
  );

  constructor() {
    whenDownloadsRest()
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.preloadPages());
  }

  /**
   * Downloads the page that every card leads to, and those of the other tabs, so that a tap opens them at once. The page
   * for tickets comes along because it is needed where there may be no network. After a failure they load with the tap.
   */
  private async preloadPages(): Promise<void> {
    try {
      await runInInjectionContext(this.injector, () => loadEditionPage(EventPages));
      for (const { tab } of this.tabs()) {
        const page = tabRoutes.find(({ path }) => path === tab)?.children[0];
        await (page?.loadComponent ?? page?.loadChildren)?.();
      }
      await ticketDetailsModule();
    } catch {
      return;
    }
  }
}

/** An edition brings images of its own or names Ionicons, such as "calendar-outline". */
function imageOf(icon: string): string {
  return `url(${JSON.stringify(icon.includes('/') ? icon : `assets/icons/${icon}.svg`)})`;
}
