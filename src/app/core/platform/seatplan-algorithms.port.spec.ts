/*
 * Has the browser load small scripts from blob addresses, so that its own integrity check takes
 * part in the test. Each case pairs a script with a digest and looks at what the port offers
 * afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { SeatplanAlgorithmsPort } from './seatplan-algorithms.port';

const SCRIPT = 'window.SeatplanAlgorithms = { calculateSeats: () => ({ seats: [] }) };';

async function digestOf(text: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-384', new TextEncoder().encode(text));
  // The form that the integrity attribute takes: the algorithm, a dash and the digest in Base64.
  return `sha384-${btoa(String.fromCharCode(...new Uint8Array(digest)))}`;
}

function createPort(algorithmsScriptIntegrity?: string, script = SCRIPT): SeatplanAlgorithmsPort {
  const algorithmsScriptUrl = URL.createObjectURL(new Blob([script], { type: 'text/javascript' }));
  const seatplan = { algorithmsScriptUrl, algorithmsScriptIntegrity };
  TestBed.configureTestingModule({
    providers: [provideTestConfig({ APP_CONFIG: { pages: { seatplan } } })],
  });
  return TestBed.inject(SeatplanAlgorithmsPort);
}

afterEach(() => {
  // The script's global outlives the test and would make the next one find algorithms before
  // loading.
  Reflect.deleteProperty(window, 'SeatplanAlgorithms');
  vi.restoreAllMocks();
});

it('runs the script that has the digest', async () => {
  const port = createPort(await digestOf(SCRIPT));
  expect(port.algorithms).toBeUndefined();
  await port.load();
  expect(port.algorithms).toBeDefined();
});

// These fail at three points: before anything is fetched, at the browser's check, and after a
// script that ran but left no global.
it.each([
  ['no digest', undefined, SCRIPT],
  ['another digest', 'something else', SCRIPT],
  ['a script that brings nothing', 'void 0', 'void 0'],
])('has nothing to offer with %s', async (_case, checked, script) => {
  const port = createPort(checked && (await digestOf(checked)), script);
  await expect(port.load()).rejects.toThrow();
  expect(port.algorithms).toBeUndefined();
});
