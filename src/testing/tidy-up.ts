// Declares the types of Ionic's elements, also for a spec that runs alone.
import type {} from '@ionic/core/components';
import { Settings } from 'luxon';
import { afterEach, beforeEach, vi } from 'vitest';

const OVERLAYS = ['action-sheet', 'alert', 'loading', 'modal', 'popover', 'toast']
  .map((kind) => `ion-${kind}`)
  .join();

/* What the theme does for every button of the app. The specs run without it. */
document.head.insertAdjacentHTML(
  'afterbegin',
  '<style>button { padding: 0; border: 0; font: inherit }</style>',
);

/* The specs share one page: what one of them sets or opens would meet the next. */
beforeEach(() => document.body.replaceChildren());

afterEach(async () => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  delete globalThis.__localeId__;
  delete globalThis.initialHref;
  Settings.defaultLocale = '';
  Settings.defaultZone = 'system';
  delete document.documentElement.dataset['saleschannel'];
  delete document.body.dataset['saleschannel'];
  document.body.classList.remove('qz-blocked');
  for (const overlay of document.querySelectorAll<HTMLIonModalElement>(OVERLAYS)) {
    // Ionic finishes presenting an overlay before it dismisses it.
    await overlay.dismiss();
    overlay.remove();
  }
});
