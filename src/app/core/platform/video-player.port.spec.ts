/*
 * Drives the port with a fake player and with script tags that never reach the page. Appending to
 * the head is caught, so each test plays the network itself by calling a tag's `onload` or
 * `onerror`. The container really lies in the document, because the port judges by the element's
 * width and connection whether to pause or to dispose.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTestConfig } from '@testing/saleschannel-config';
import { waitFor } from '@testing/wait';
import { VideoPlayerPort } from './video-player.port';

describe('VideoPlayerPort', () => {
  const player = { pause: vi.fn(), dispose: vi.fn() };
  const container = document.createElement('div');
  let scripts: HTMLScriptElement[];

  beforeEach(() => {
    scripts = [];
    TestBed.configureTestingModule({
      providers: [provideTestConfig({ services: { brightcovePlayerUrl: 'https://players.example.test' } })],
    });
    vi.spyOn(document.head, 'append').mockImplementation((script) =>
      scripts.push(script as HTMLScriptElement),
    );
    vi.stubGlobal('bc', () => player);
    // An empty `video-js` has no width of its own. As a grid item it fills the 300px, and the port
    // takes a width of 0 for a hidden page.
    container.style.cssText = 'display: grid; width: 300px';
    document.body.append(container);
  });

  afterEach(() => {
    container.replaceChildren();
    container.remove();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  // The slash shows that ids are encoded: `4/2` must arrive in the address as `4%2F2`.
  const load = (port: VideoPlayerPort) => port.load('v', { accountId: '4/2', playerId: 'p' }, container);

  it('ends the player with its element, and pauses it behind another page', async () => {
    const port = TestBed.inject(VideoPlayerPort);
    const loading = load(port);
    expect(scripts[0].src).toBe('https://players.example.test/4%2F2/p_default/index.min.js');
    scripts[0].onload!(new Event('load'));
    expect(await loading).toBe(player);

    container.replaceChildren();
    await waitFor(() => expect(player.dispose).toHaveBeenCalledOnce());
    expect(player.pause).not.toHaveBeenCalled();

    await load(port);
    expect(scripts, 'the script is there already').toHaveLength(1);
    // Lets the element be reported at full width first, so that the pause below can only come from
    // hiding it.
    await new Promise((resolve) => new ResizeObserver(resolve).observe(container.firstElementChild!));
    await new Promise(requestAnimationFrame);
    container.style.display = 'none';
    await waitFor(() => expect(player.pause).toHaveBeenCalledOnce());
  });

  it('starts nothing when the page has thought better of it', async () => {
    const loading = load(TestBed.inject(VideoPlayerPort));

    container.replaceChildren();
    scripts[0].onload!(new Event('load'));

    expect(await loading).toBeUndefined();
  });

  it('tries again after a failure', async () => {
    const port = TestBed.inject(VideoPlayerPort);
    const loading = load(port);
    scripts[0].onerror!('');
    await expect(loading).rejects.toThrow();
    expect(container.children).toHaveLength(0);

    // Not awaited, since nothing calls `onload` for the second script.
    void load(port);
    expect(scripts).toHaveLength(2);
  });
});
