import { isDevMode } from '@angular/core';
import type { Environment } from '@app/core/config/environment';
import { release } from './release';

/** The sandbox serves the app and its back end from one origin, on whatever host and port it was started. */
export const environment: Environment = {
  ...release,
  production: !isDevMode(),
  // The sandbox can serve this one build as another edition.
  SALESCHANNEL: document.documentElement.dataset['edition'] ?? release.SALESCHANNEL,
  ENV: 'sandbox',
  BASE_API_URL: `${location.origin}/api`,
  BASE_WWW_URL: `${location.origin}/www`,
};
