import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';

/** What is shared, next to the pictures whatever else the target understands. */
export interface StoryContent {
  target: string;
  facebookAppId: string;
  [field: string]: unknown;
}

interface StorySharingPlugin {
  share(content: StoryContent): Promise<void>;
}

const plugin = registerPlugin<StorySharingPlugin>('StorySharing');

/** Hands pictures over to another app's stories. Only in the native shell. */
@Injectable({ providedIn: 'root' })
export class StorySharingPort {
  share(content: StoryContent): Promise<void> {
    return plugin.share(content);
  }
}
