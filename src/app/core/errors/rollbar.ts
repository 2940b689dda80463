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

/** Only Rollbar's core is loaded: it blanks passwords and tokens, but does not record what people tap and load. */
async function createClient({ ROLLBAR_KEY, SALESCHANNEL, VERSION }: SaleschannelConfig): Promise<Rollbar> {
  const { default: Client } = await import('rollbar/src/browser/core');
  const scrubbing = await import('rollbar/src/scrub');
  Client.setComponents({ scrub: scrubbing.default as Rollbar.Components['scrub'] });
  return new Client({
    accessToken: ROLLBAR_KEY,
    captureUncaught: true,
    captureUnhandledRejections: true,
    payload: {
      environment: SALESCHANNEL,
      client: {
        javascript: { code_version: VERSION, source_map_enabled: true, guess_uncaught_frames: true },
      },
    },
    transform: nameFilesAsOnTheWeb,
    onSendCallback: (_isUncaught, _args, report) => blankEmails(report),
  });
}

/** E-mail addresses, also as they stand in the address of a call. */
const EMAIL = /[^\s"'/=&<>]{1,64}(@|%40)[^\s"'/=&<>]+\.\w+/g;

/** Customers may be named anywhere: by a failed call, by its answer, and by the raw error, which Rollbar adds last. */
function blankEmails(part: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(part)) {
    if (typeof value === 'string') part[name] = value.replace(EMAIL, '********');
    else if (typeof value === 'object' && value) blankEmails(value as Record<string, unknown>);
  }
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
