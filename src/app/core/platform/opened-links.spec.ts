/*
 * Checks openedLinks against a hand-made shell that can report its launch link by answer, by event
 * or both. The links come out through take(), which empties the slot it reads, so a second call at
 * once gives undefined.
 */
import type { URLOpenListener } from '@capacitor/app';
import { beforeEach, describe, expect, it } from 'vitest';
import { openedLinks } from './opened-links';

/** A shell started by a link; `open` is a link tapped while it runs. */
function startShell(launchUrl?: string, reportsLaunchAsEvent = false) {
  const listeners: URLOpenListener[] = [];
  return {
    listeners,
    open: (url: string) => listeners.forEach((listener) => listener({ url })),
    getLaunchUrl: () => Promise.resolve(launchUrl ? { url: launchUrl } : undefined),
    addListener: (_event: string, listener: URLOpenListener) => {
      listeners.push(listener);
      // The microtask is queued before the promise is returned, so the event arrives ahead of the
      // answer of getLaunchUrl, as the code under test expects.
      if (launchUrl && reportsLaunchAsEvent) queueMicrotask(() => listener({ url: launchUrl }));
      return Promise.resolve();
    },
  };
}

describe('openedLinks', () => {
  beforeEach(() => sessionStorage.clear());

  for (const reportsLaunchAsEvent of [false, true]) {
    it(`gives every link once, the launch link ${reportsLaunchAsEvent ? 'reported twice' : 'first'}`, async () => {
      const shell = startShell('app://a', reportsLaunchAsEvent);
      const take = openedLinks(shell);
      expect([await take(), await take()]).toEqual(['app://a', undefined]);

      // The same address tapped later counts as a new link.
      shell.open('app://a');
      expect([await take(), await take()]).toEqual(['app://a', undefined]);
      expect(shell.listeners).toHaveLength(1);
    });
  }

  it('does not give the launch link again when the page reloads', async () => {
    const shell = startShell('app://a');
    await openedLinks(shell)();

    // A second call stands for the reload: its variables are fresh, but the session storage still
    // holds the entry.
    const takeAfterReload = openedLinks(shell);
    expect(await takeAfterReload()).toBeUndefined();
    shell.open('app://b');
    expect(await takeAfterReload()).toBe('app://b');
  });
});
