/*
 * Wires the app together: error handling, HTTP, routing, store, translations and formats. The
 * initializer runs `AppInitService.init` and Angular waits for its promise before it bootstraps
 * the root component, so language and texts are there when the shell is built. The router's first
 * navigation is left to the shell, which comes later still.
 */
import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import {
  DEFAULT_CURRENCY_CODE,
  ErrorHandler,
  inject,
  LOCALE_ID,
  NgModule,
  provideAppInitializer,
  provideCheckNoChangesConfig,
} from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import {
  provideRouter,
  RouteReuseStrategy,
  UrlSerializer,
  withDisabledInitialNavigation,
} from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RollbarErrorHandler } from '@app/core/errors/rollbar-error-handler';
import { loadEditionPage } from '@app/core/routing/edition-pages';
import { environment } from '../../../environments/environment';
import { apiHeadersInterceptor } from '../api-headers.interceptor';
import { provideAppStore } from '../provide-app-store';
import { AddressSerializer } from '../routes/address-serializer';
import { buildRoutes } from '../routes/build-routes';
import { defaultIntroPage } from '../routes/lazy-pages';
import { AppInitService } from './app-init.service';
import { AppRootComponent } from './app-root.component';
import { DictionaryTranslateLoader } from './dictionary-translate-loader';
import { provideUiKit } from './provide-ui-kit';

/**
 * The import sits inside the function, so the page's code is fetched when the function is called
 * and not with the module.
 */
const channelIntroPage = async () => (await import('../onboarding/channel-intro.page')).ChannelIntroPage;
/**
 * Passes both loaders on uncalled. `buildRoutes` receives this function as its override for
 * `IntroPage`.
 */
const introPage = () => loadEditionPage({ default: defaultIntroPage, lk: channelIntroPage });

/**
 * The order of start-up matters to `LOCALE_ID`: its factory reads a global that `init` sets, and
 * the injector keeps the first result. Something that injects it before `init` has got that far
 * would leave the app with `undefined` as its locale.
 */
@NgModule({
  imports: [BrowserModule, AppRootComponent],
  providers: [
    // During development, reports a field that changed without a signal, so that the page would not repaint.
    environment.production ? [] : provideCheckNoChangesConfig({ exhaustive: true, interval: 1000 }),
    { provide: ErrorHandler, useClass: RollbarErrorHandler },
    provideHttpClient(withInterceptors([apiHeadersInterceptor])),
    provideUiKit(),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: UrlSerializer, useClass: AddressSerializer },
    // `AppFactoryComponent` starts the router once it knows whether the onboarding comes first.
    provideRouter(buildRoutes({ overrides: { IntroPage: introPage } }), withDisabledInitialNavigation()),
    provideAppStore(),
    provideTranslateService({
      loader: {
        provide: TranslateLoader,
        // Runs in an injection context, which the `inject` calls need. The dictionaries are read
        // from the configuration once, when the loader is created; a later change of the
        // configuration does not reach it.
        useFactory: () =>
          new DictionaryTranslateLoader(
            inject(HttpClient),
            inject(SALESCHANNEL_CONFIG)().APP_CONFIG.dictionaries,
          ),
      },
    }),
    provideAppInitializer(() => inject(AppInitService).init()),
    // Read once start-up has chosen it.
    { provide: LOCALE_ID, useFactory: () => globalThis.__localeId__ },
    // An amount whose currency isn't told is shown as a mere number. Angular would take it for US dollars.
    { provide: DEFAULT_CURRENCY_CODE, useValue: '' },
  ],
  bootstrap: [AppRootComponent],
})
export class AppModule {}
