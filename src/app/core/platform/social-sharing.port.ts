import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

/** What is shared, next to the pictures whatever else the target understands. */
export interface StoryContent {
  target: string;
  facebookAppId: string;
  [field: string]: unknown;
}

interface SocialSharingPlugin {
  share(content: StoryContent): Promise<void>;
}

const plugin = registerPlugin<SocialSharingPlugin>('SocialSharing');

/** Hands pictures over to another app's stories. Only in the native shell. */
@Injectable({ providedIn: 'root' })
export class SocialSharingPort {
  share(content: StoryContent): Promise<void> {
    return plugin.share(content);
  }
}
