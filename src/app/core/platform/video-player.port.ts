import { inject, Injectable } from '@angular/core';
import type { BrightcoveParameters } from '@app/core/records';
import { SALESCHANNEL_CONFIG } from '../config/saleschannel-config.token';
import { ScriptLoader } from './script-loader';

/** What the app uses of a partner's Brightcove player. */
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
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly scripts = inject(ScriptLoader);
  private readonly players = new Map<string, CreatePlayer>();

  /** Undefined when the page has removed the player's element while its script was loading. */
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

  private async loadScript(accountId: string, playerId: string): Promise<CreatePlayer> {
    const { brightcovePlayerUrl } = this.saleschannelConfig().services;
    if (!brightcovePlayerUrl) throw new Error('This edition has no video player.');
    const [account, player] = [accountId, playerId].map(encodeURIComponent);
    const address = `${brightcovePlayerUrl}/${account}/${player}_default/index.min.js`;
    await this.scripts.load(address);
    // Every script puts its function under the same name, in place of the one before.
    if (!this.players.has(address)) this.players.set(address, (window as unknown as { bc: CreatePlayer }).bc);
    return this.players.get(address)!;
  }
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
