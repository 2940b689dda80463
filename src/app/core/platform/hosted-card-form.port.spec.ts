/*
 * Tests how the port fetches its script and how it keeps the answers to card checks apart. No
 * script is really fetched: the replaced append collects the elements, and the test dispatches
 * their load or error events itself. Both tests work through globals on window, where the port
 * looks for Payone and puts its callbacks.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitFor } from '@testing/wait';
import { HostedCardFormPort } from './hosted-card-form.port';

let port: HostedCardFormPort;

beforeEach(() => {
  const services = { payoneScriptUrl: 'https://payone.example.test/hosted.js' };
  TestBed.configureTestingModule({ providers: [provideTestConfig({ services })] });
  port = TestBed.inject(HostedCardFormPort);
});
// Window outlives each test. A Payone left on it would make the next load() answer at once,
// without asking for a script.
afterEach(() => {
  Reflect.deleteProperty(window, 'Payone');
  vi.restoreAllMocks();
});

it("fetches Payone's script until it brings the form, and then no more", async () => {
  const scripts: HTMLScriptElement[] = [];
  vi.spyOn(document.head, 'append').mockImplementation((script) => scripts.push(script as HTMLScriptElement));
  // Payone is set before the event because the port looks for it as soon as the script has loaded.
  // Taking the element out with pop lets the next round wait for exactly one again.
  const answer = async (outcome: 'load' | 'error', payone?: object) => {
    const loading = port.load();
    await waitFor(() => expect(scripts).toHaveLength(1));
    if (payone) Object.assign(window, { Payone: payone });
    scripts.pop()!.dispatchEvent(new Event(outcome));
    return loading;
  };
  await expect(answer('error')).rejects.toThrow();
  // Here the script loads but brings no Payone, so the port forgets the address, and the next call
  // appends a new element.
  await expect(answer('load')).rejects.toThrow();

  const payone = { ClientApi: {} };
  expect(await answer('load', payone)).toBe(payone);
  expect(await port.load()).toBe(payone);
  expect(scripts).toEqual([]);
});

it('takes a late answer to a check that was given up for none', () => {
  const callbacks: string[] = [];
  const form = { isComplete: () => true, creditCardCheck: (name: string) => callbacks.push(name) };
  const answer = (name: string, status: string) =>
    (window as unknown as Record<string, (response: object) => void>)[name]({ status });
  const verdicts: string[] = [];
  const check = () => port.check$(form).subscribe(({ status }) => verdicts.push(status));

  // Giving up leaves the callback on window, so the second check finds the first name taken and
  // uses 'processPayoneResponse2'.
  check().unsubscribe();
  check();
  expect(callbacks[0]).toBe('processPayoneResponse');
  answer(callbacks[0], 'VALID');
  expect(verdicts).toEqual([]);
  answer(callbacks[1], 'INVALID');
  expect(verdicts).toEqual(['INVALID']);
  // Each callback deletes itself when it is called, the late one included.
  expect(callbacks.filter((name) => name in window)).toEqual([]);
});
