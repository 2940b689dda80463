import { inject, InjectionToken } from '@angular/core';
import type Rollbar from 'rollbar';
import type { SaleschannelConfig } from '../config/saleschannel-config';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { RUNTIME } from '../platform/runtime';

type Report = (message: unknown, data?: unknown) => void;

/** Reports errors of the native app to Rollbar. When reporting is off, every method does nothing. */
export interface ErrorReporting {
  readonly enabled: boolean;
  debug: Report;
  info: Report;
  warn: Report;
  warning: Report;
  error: Report;
  critical: Report;
  configure(options: Rollbar.Configuration): void;
}

export const rollbar = new InjectionToken<ErrorReporting>('rollbar', {
  providedIn: 'root',
  factory: rollbarFactory,
});

/** Rollbar's library is loaded only where reporting is on; reports made meanwhile wait for it. */
function rollbarFactory(): ErrorReporting {
  const config = inject(SALESCHANNEL_CONFIG)();
  const enabled = inject(RUNTIME).isNative && !!config.ROLLBAR_KEY;
  const client = enabled ? createClient(config) : undefined;

  const report =
    (level: Rollbar.Level): Report =>
    (message, data) =>
      void client?.then((loaded) =>
        loaded[level](message as Rollbar.LogArgument, data as Rollbar.LogArgument),
      );

  return {
    enabled,
    debug: report('debug'),
    info: report('info'),
    warn: report('warning'),
    warning: report('warning'),
    error: report('error'),
    critical: report('critical'),
    configure: (options) => void client?.then((loaded) => loaded.configure(options)),
  };
}

/**
 * Only Rollbar's core is loaded: it blanks passwords and tokens, but does not record what people tap and load. A failed call
 * may name a customer in its address.
 */
async function createClient({ ROLLBAR_KEY, SALESCHANNEL, VERSION }: SaleschannelConfig): Promise<Rollbar> {
  const { default: Client } = await import('rollbar/src/browser/core');
  const scrubbing = await import('rollbar/src/scrub');
  Client.setComponents({ scrub: scrubbing.default as Rollbar.Components['scrub'] });
  return new Client({
    accessToken: ROLLBAR_KEY,
    captureUncaught: true,
    captureUnhandledRejections: true,
    scrubFields: ['email', 'userEmail'],
    payload: {
      environment: SALESCHANNEL,
      client: {
        javascript: { code_version: VERSION, source_map_enabled: true, guess_uncaught_frames: true },
      },
    },
    transform: nameFilesAsOnTheWeb,
  });
}

interface Trace {
  frames?: { filename: string }[];
}

/** iOS serves the app's files under a scheme of its own, under which no source map would be found. */
function nameFilesAsOnTheWeb(report: Record<string, unknown>): void {
  const { trace, trace_chain: chain } = report['body'] as { trace?: Trace; trace_chain?: Trace[] };
  for (const { frames = [] } of chain ?? [trace ?? {}]) {
    for (const frame of frames) frame.filename = frame.filename.replace('capacitor://', 'https://');
  }
}
