import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { inject, NgModule, provideAppInitializer, provideCheckNoChangesConfig } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { apiHeadersInterceptor } from '@app/core/http/api-headers.interceptor';
import { buildRoutes } from '@app/core/routing/build-routes';
import { provideAppStore } from '@app/store/provide-app-store';
import { environment } from '../../../environments/environment';
import { AppInitService } from './app-init.service';
import { AppRootComponent } from './app-root.component';
import { DictionaryTranslateLoader } from './dictionary-translate-loader';

@NgModule({
  imports: [BrowserModule, AppRootComponent],
  providers: [
    // Reports a field that changed without a signal, so that the page would not repaint.
    environment.production ? [] : provideCheckNoChangesConfig({ exhaustive: true, interval: 1000 }),
    provideHttpClient(withInterceptors([apiHeadersInterceptor])),
    provideIonicAngular({
      scrollPadding: false,
      scrollAssist: true,
      backButtonText: '',
      innerHTMLTemplatesEnabled: true,
      useSetInputAPI: true,
    }),
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    provideRouter(buildRoutes()),
    provideAppStore(),
    provideTranslateService({
      loader: {
        provide: TranslateLoader,
        useFactory: () =>
          new DictionaryTranslateLoader(
            inject(HttpClient),
            inject(SALESCHANNEL_CONFIG)().APP_CONFIG.dictionaries,
          ),
      },
    }),
    provideAppInitializer(() => inject(AppInitService).init()),
  ],
  bootstrap: [AppRootComponent],
})
export class AppModule {}
