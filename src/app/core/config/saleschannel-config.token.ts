import type { WritableSignal } from '@angular/core';
import { InjectionToken } from '@angular/core';
import type { SaleschannelConfig } from './saleschannel-config';

/** The current configuration. Only the simulator bridge writes it. */
export const SALESCHANNEL_CONFIG = new InjectionToken<WritableSignal<SaleschannelConfig>>(
  'SALESCHANNEL_CONFIG',
);
