import { signal } from '@angular/core';
import { platformBrowser } from '@angular/platform-browser';
import { loadSaleschannelConfig } from '@app/core/config/load-saleschannel-config';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SplashScreenPort } from '@app/core/platform/splash-screen.port';
import { AppModule } from '@app/shell/startup/app.module';
import { environment } from './environments/environment';

async function start(): Promise<void> {
  const config = await loadSaleschannelConfig(environment);
  await platformBrowser([{ provide: SALESCHANNEL_CONFIG, useValue: signal(config) }]).bootstrapModule(
    AppModule,
  );
}

// Awaited here, the build would no longer put the first page's scripts into one file.
start().catch((error: unknown) => {
  console.error(error);
  globalThis.showStartFailure?.();
  void new SplashScreenPort().hide();
});
