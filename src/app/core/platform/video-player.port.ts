import { Injectable } from '@angular/core';
import type { BrightcoveParameters } from '@app/core/records';

/** What the app uses of the player that a partner has put together. */
export interface VideoPlayer {
  on(event: 'loadedmetadata', listener: () => void): void;
  muted(isMuted: boolean): void;
  play(): Promise<void>;
  pause(): void;
  requestFullscreen(): Promise<void>;
  dispose(): void;
}

/** The global function that a player's script brings along. */
type CreatePlayer = (element: Element) => VideoPlayer;

/** Puts the video player of a partner into the page. */
@Injectable({ providedIn: 'root' })
export class VideoPlayerPort {
  private readonly scripts = new Map<string, Promise<CreatePlayer>>();

  /** Nothing comes back when the page has removed the player's element while its script was loading. */
  async load(
    videoId: string,
    { accountId, playerId }: Pick<BrightcoveParameters, 'accountId' | 'playerId'>,
    container: Element,
  ): Promise<VideoPlayer | undefined> {
    const element = document.createElement('video-js');
    element.className = 'vjs-fill';
    element.toggleAttribute('controls', true);
    Object.assign(element.dataset, { account: accountId, player: playerId, embed: 'default', videoId });
    container.append(element);
    try {
      const createPlayer = await this.loadScript(accountId, playerId);
      if (!element.isConnected) return undefined;
      const player = createPlayer(element);
      endWithPage(player, element);
      return player;
    } catch (error) {
      element.remove();
      throw error;
    }
  }

  private loadScript(accountId: string, playerId: string): Promise<CreatePlayer> {
    const [account, player] = [accountId, playerId].map(encodeURIComponent);
    const address = `https://players.brightcove.net/${account}/${player}_default/index.min.js`;
    let script = this.scripts.get(address);
    if (!script) {
      script = loadScript(address);
      this.scripts.set(address, script);
      script.catch(() => this.scripts.delete(address));
    }
    return script;
  }
}

function loadScript(address: string): Promise<CreatePlayer> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script');
    script.src = address;
    script.onload = () => resolve((window as unknown as { bc: CreatePlayer }).bc);
    script.onerror = () => reject(new Error(`Could not load ${address}`));
    document.head.append(script);
  });
}

/** A video pauses when another page covers its own, and is gone for good once its element is removed. */
function endWithPage(player: VideoPlayer, element: HTMLElement): void {
  const observer = new ResizeObserver(() => {
    if (element.offsetWidth) return;
    if (element.isConnected) {
      player.pause();
    } else {
      player.dispose();
      observer.disconnect();
    }
  });
  observer.observe(element);
}
