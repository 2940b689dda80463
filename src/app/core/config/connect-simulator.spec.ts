/*
 * Checks the exchange of messages with the parent window: the configuration goes out once, and
 * updates that come back change the config signal. Posting is mocked and incoming messages are
 * dispatched as events on the window, so no second window is needed.
 */
import { signal } from '@angular/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { connectSimulator } from './connect-simulator';
import type { SaleschannelConfig } from './saleschannel-config';

const origin = 'https://simulator.example';
const record = {
  AppName: 'Before',
  SALESCHANNEL: 'xy',
  simulatorOrigin: origin,
  APP_CONFIG: { font: 'Sans', tabs: { HOME: { tab: 'home' }, USER: { tab: 'user' } } },
} as unknown as SaleschannelConfig;
const update = {
  name: 'configUpdate',
  values: { AppName: 'After', APP_CONFIG: { tabs: { HOME: { tab: 'hosts' } } } },
};

describe('connectSimulator', () => {
  const post = vi.fn();

  beforeEach(() => {
    vi.spyOn(window.parent, 'postMessage').mockImplementation(post);
  });

  afterEach(() => {
    vi.restoreAllMocks();
    post.mockClear();
    // connectSimulator leaves this link in the document, where it would outlast the case.
    document.getElementById('simulator-overrides')?.remove();
  });

  // The defaults form an acceptable message; init is spread last so that a case can spoil a single
  // property.
  function receive(init: MessageEventInit): void {
    window.dispatchEvent(new MessageEvent('message', { source: window.parent, origin, ...init }));
  }

  it('hands the configuration to the configured origin only', () => {
    connectSimulator(signal(record));
    expect(post.mock.calls).toEqual([[{ name: 'configInit', values: record }, origin]]);
    expect(document.getElementById('simulator-overrides')).toBeInstanceOf(HTMLLinkElement);
  });

  it('replaces the updated keys whole and keeps the others', () => {
    const config = signal(record);
    connectSimulator(config);

    receive({ data: update });
    // APP_CONFIG is merged one level down: the font stays, but "tabs" is replaced as a whole, so
    // USER is gone.
    expect(config()).toEqual({
      ...record,
      AppName: 'After',
      APP_CONFIG: { font: 'Sans', tabs: { HOME: { tab: 'hosts' } } },
    });

    // Empty values still count as an update: the name disappears, since it is taken from the
    // update even when absent there, while the font survives.
    receive({ data: { name: 'configUpdate', values: {} } });
    expect(config().AppName).toBeUndefined();
    expect(config().APP_CONFIG.font).toBe('Sans');
  });

  it.each<[string, MessageEventInit]>([
    ['from another window', { data: update, source: null }],
    ['from another origin', { data: update, origin: 'https://evil.example' }],
    ['with another name', { data: { ...update, name: 'configInit' } }],
    ['without data', { data: null }],
    ['without values', { data: { name: 'configUpdate' } }],
  ])('ignores messages %s', (_case, init) => {
    const config = signal(record);
    connectSimulator(config);
    receive(init);
    // toBe compares the reference, so even an equal copy would fail.
    expect(config()).toBe(record);
  });

  it('neither posts nor listens without an origin', () => {
    const config = signal({ ...record, simulatorOrigin: '' });
    connectSimulator(config);
    receive({ data: update, origin: '' });
    expect(post).not.toHaveBeenCalled();
    expect(config().AppName).toBe('Before');
  });
});
