import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { deepMerge, isRecord } from './deep-merge';
import type { Environment } from './environment';
import type { SaleschannelConfig } from './saleschannel-config';

/**
 * Puts the edition's configuration together. Rejects when a file is missing or unreadable: the app does not
 * start on half a configuration, and a test build never falls back on the live payment keys.
 */
export async function loadSaleschannelConfig(environment: Environment): Promise<SaleschannelConfig> {
  const { ENV, BASE_API_URL, BASE_WWW_URL, SALESCHANNEL, VERSION } = environment;
  const names = ['base', SALESCHANNEL];
  if (ENV !== 'prod') names.push(`${SALESCHANNEL}-test`);
  // The sandbox does without the services that only the internet has.
  if (ENV === 'sandbox') names.push('sandbox');
  const layers = await Promise.all(names.map(readConfigFile));
  const config = deepMerge(...layers, { BASE_API_URL, BASE_WWW_URL, SALESCHANNEL, VERSION });
  delete config['$schema'];
  return config as unknown as SaleschannelConfig;
}

async function readConfigFile(name: string): Promise<Record<string, unknown>> {
  const path = `assets/config/config.${name}.json`;
  const response = await fetch(path, { signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS) });
  if (!response.ok) throw new Error(`${path} answered with status ${response.status}`);
  const record: unknown = await response.json();
  if (!isRecord(record)) throw new Error(`${path} holds no configuration record`);
  return record;
}
