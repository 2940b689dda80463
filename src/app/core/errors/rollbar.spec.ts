/*
 * Follows an uncaught error from Angular's `ErrorHandler` to where it ends up: the browser's
 * `reportError`, or a request by the real Rollbar library. Requests are stubbed at
 * `XMLHttpRequest`, so the report is examined just as it would be sent, after all scrubbing and
 * renaming.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitUntil } from '@testing/wait';
import { RUNTIME } from '../platform/runtime';
import { rollbar } from './rollbar';
import { RollbarErrorHandler } from './rollbar-error-handler';

const KEY = '0123456789abcdef0123456789abcdef';

/**
 * Reporting needs both a native runtime and a key, and the cases below leave out one at a time.
 */
function handlerOn(isNative: boolean, key: string) {
  TestBed.configureTestingModule({
    providers: [
      provideTestConfig({ ROLLBAR_KEY: key }),
      { provide: RUNTIME, useValue: { isNative, platform: 'ios', isTablet: false } },
      { provide: ErrorHandler, useClass: RollbarErrorHandler },
    ],
  });
  return TestBed.inject(ErrorHandler);
}

describe('uncaught errors', () => {
  it.each([
    { where: 'a browser', isNative: false, key: KEY },
    { where: 'a phone without a key', isNative: true, key: '' },
  ])('surface in $where', ({ isNative, key }) => {
    // Stubbed, because a real `reportError` would raise an error event on the window, which the
    // test runner counts as a failure.
    const surface = vi.spyOn(window, 'reportError').mockReturnValue();
    const error = new Error('broken');
    handlerOn(isNative, key).handleError(error);
    expect(surface).toHaveBeenCalledExactlyOnceWith(error);
  });

  it('are reported by a phone without e-mail addresses, also before the reporting library is there', async () => {
    vi.spyOn(XMLHttpRequest.prototype, 'open').mockReturnValue();
    const header = vi.spyOn(XMLHttpRequest.prototype, 'setRequestHeader').mockReturnValue();
    const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockReturnValue();

    // The handler reports the cause in place of its wrapper, so the address and the stack have to
    // sit on the cause to be seen in the report.
    const cause = new Error('/permission?salesChannelKey=lk&userEmail=ida@example.test');
    cause.stack = 'Error: broken\n    at book (capacitor://localhost/main.js:1:23)';
    handlerOn(true, KEY).handleError(new Error('wrapped', { cause }));

    // The library is still loading when `handleError` returns, and the report goes out only after
    // that.
    await waitUntil(() => send.mock.calls.length);
    // Keeps Rollbar from reporting the uncaught errors of later specs.
    TestBed.inject(rollbar).configure({ captureUncaught: false, captureUnhandledRejections: false });
    expect(header).toHaveBeenCalledWith('X-Rollbar-Access-Token', KEY);
    const report = send.mock.calls[0][0] as string;
    expect(report).not.toContain('ida@');
    const { data } = JSON.parse(report) as { data: object };
    // Blanking stops at the equals sign, so the parameter's name survives and only its value turns
    // into asterisks. The frame's file has changed its scheme from `capacitor` to `https`, while
    // line and column stay as they were in the stack.
    expect(data).toMatchObject({
      level: 'error',
      environment: 'lk',
      client: { javascript: { code_version: '2024.12.3.4', source_map_enabled: true } },
      body: {
        trace: {
          exception: { message: '/permission?salesChannelKey=lk&userEmail=********' },
          frames: [{ filename: 'https://localhost/main.js', lineno: 1, colno: 23 }],
        },
      },
    });
  });
});
