import type { WritableSignal } from '@angular/core';
import type { SaleschannelConfig } from './saleschannel-config';

interface SimulatorMessage {
  name: string;
  values: Partial<Pick<SaleschannelConfig, 'AppName' | 'APP_CONFIG'>>;
}

/**
 * Lets the configuration tool that embeds the app show changes at once. Only the embedding window at `simulatorOrigin`
 * gets the configuration and is listened to; without that setting the bridge stays off.
 */
export function connectSimulator(config: WritableSignal<SaleschannelConfig>): void {
  addSimulatorStyles();

  const { simulatorOrigin } = config();
  if (!simulatorOrigin) return;

  window.parent.postMessage({ name: 'configInit', values: config() }, simulatorOrigin);
  window.addEventListener('message', ({ source, origin, data }: MessageEvent<unknown>) => {
    if (source !== window.parent || origin !== simulatorOrigin) return;
    const { name, values } = (data ?? {}) as Partial<SimulatorMessage>;
    if (name !== 'configUpdate' || !values) return;
    config.update((current) => ({
      ...current,
      AppName: values.AppName,
      APP_CONFIG: { ...current.APP_CONFIG, ...values.APP_CONFIG },
    }));
  });
}

function addSimulatorStyles(): void {
  const link = document.createElement('link');
  link.id = 'simulator-overrides';
  link.rel = 'stylesheet';
  link.href = 'assets/simulator.css';
  document.head.append(link);
}
