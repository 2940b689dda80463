import { inject, Injectable } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import type { Subscription } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { RUNTIME } from '@app/core/platform/runtime';
import { ScreenOrientationPort } from '@app/core/platform/screen-orientation.port';
import type { VideoPlayer } from '@app/core/platform/video-player.port';
import { VideoPlayerPort } from '@app/core/platform/video-player.port';
import type { BrightcoveParameters, EventVideo, Html } from '@app/core/records';

export interface BrightcoveVideo {
  id: string;
  poster?: string;
  name?: Html;
}

/** Higher than the back-button priorities of pages. */
const BACK_BUTTON_PRIORITY = 15;

/** The videos that a partner hosts with Brightcove, and the player that shows them inside a page. */
@Injectable({ providedIn: 'root' })
export class BrightcoveService {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly runtime = inject(RUNTIME);
  private readonly platform = inject(Platform);
  private readonly orientation = inject(ScreenOrientationPort);
  private readonly videoPlayer = inject(VideoPlayerPort);

  private backButtonSubscription?: Subscription;

  /**
   * Calls back only when there are videos to be had. The request goes past the app's HTTP client, whose headers tell
   * who the user is.
   */
  async fetchVideos(
    videos: readonly EventVideo[],
    { accountId, policyKey }: Pick<BrightcoveParameters, 'accountId' | 'policyKey'>,
    callback: (videos: BrightcoveVideo[]) => void,
  ): Promise<void> {
    const { brightcoveApiUrl } = this.saleschannelConfig().services;
    const terms = videos
      .filter(({ videoType }) => videoType === 'BRIGHTCOVE')
      .map(({ videoId }) => `id:${encodeURIComponent(videoId)}`);
    if (!brightcoveApiUrl || !terms.length) return;

    const account = `${brightcoveApiUrl}/playback/v1/accounts/${encodeURIComponent(accountId)}`;
    const headers = { 'BCOV-Policy': policyKey };
    // A failure stays silent: its message could hold the key.
    const response = await fetch(`${account}/videos?q=${terms.join('%20')}`, { headers }).catch(
      () => undefined,
    );
    if (!response?.ok) return;
    try {
      const answer = (await response.json()) as { videos: BrightcoveVideo[] };
      callback(answer.videos);
    } catch (error) {
      console.error('Caught Exception: ', error);
    }
  }

  /** The page ends the player by removing its element from the container. */
  async loadPlayer(
    videoId: string,
    parameters: Pick<BrightcoveParameters, 'accountId' | 'playerId'>,
    container: Element,
  ): Promise<void> {
    try {
      const player = await this.videoPlayer.load(videoId, parameters, container);
      document.addEventListener('fullscreenchange', this.fullScreenChangeHandler);
      // The browser may want a tap of its own for the sound or the full screen; the player has buttons for both.
      player?.on('loadedmetadata', () => this.play(player).catch(() => undefined));
    } catch (error) {
      console.error('error', error);
    }
  }

  readonly fullScreenChangeHandler = (): void => {
    this.backButtonSubscription?.unsubscribe();
    if (document.fullscreenElement) {
      this.backButtonSubscription = this.platform.backButton.subscribeWithPriority(
        BACK_BUTTON_PRIORITY,
        () => (document.fullscreenElement ? document.exitFullscreen() : undefined),
      );
      this.orientation.unlock().catch(() => undefined);
    } else if (!this.runtime.isTablet) {
      this.orientation.lockToPortrait().catch(() => undefined);
    }
  };

  private async play(player: VideoPlayer): Promise<void> {
    player.muted(false);
    await player.play();
    if (this.runtime.platform === 'android') await player.requestFullscreen();
  }
}
