import { inject, Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { RUNTIME } from './runtime';

export type SharingApp = 'facebook' | 'instagram' | 'twitter' | 'whatsapp';

export interface Post {
  message: string;
  /** The address of a picture. */
  image?: string;
}

export interface Email {
  recipients: string[];
  subject: string;
  body: string;
}

/** What is shared in a story: pictures, and whatever else the target app understands. */
export interface StoryContent {
  target: string;
  facebookAppId: string;
  [field: string]: unknown;
}

interface SocialSharingPlugin {
  share(content: StoryContent): Promise<void>;
  isAppAvailable(post: Post & { app: string }): Promise<{ available: boolean }>;
  openApp(post: Post & { app: string }): Promise<void>;
  openShareSheet(content: { subject: string; message: string; files: string[] }): Promise<void>;
  isEmailAvailable(): Promise<{ available: boolean }>;
  composeEmail(email: Email): Promise<void>;
}

const plugin = registerPlugin<SocialSharingPlugin>('SocialSharing');

/**
 * Hands texts and files over to the phone's other apps, its share sheet and its e-mail. All of it fails outside
 * the native shell.
 */
@Injectable({ providedIn: 'root' })
export class SocialSharingPort {
  private readonly runtime = inject(RUNTIME);

  /** Whether the phone has this app, and the app takes such a post. */
  async isAppAvailable(app: SharingApp, post: Post): Promise<boolean> {
    // An iPhone lists these two under longer names.
    const isListedAsService = this.runtime.platform === 'ios' && ['facebook', 'twitter'].includes(app);
    const name = isListedAsService ? `com.apple.social.${app}` : app;
    return (await plugin.isAppAvailable({ ...post, app: name })).available;
  }

  /** Hands a post over to another app. Ends when the user is done there. */
  openApp(app: SharingApp, post: Post): Promise<void> {
    return plugin.openApp({ ...post, app });
  }

  /** The files are addresses on the device. */
  openShareSheet(subject: string, message: string, files: string[] = []): Promise<void> {
    return plugin.openShareSheet({ subject, message, files });
  }

  /** Hands pictures over to another app's stories. */
  shareStory(content: StoryContent): Promise<void> {
    return plugin.share(content);
  }

  async isEmailAvailable(): Promise<boolean> {
    return (await plugin.isEmailAvailable()).available;
  }

  composeEmail(email: Email): Promise<void> {
    return plugin.composeEmail(email);
  }
}

/** The user has changed their mind in the other app. Capacitor wraps a plugin's reason into an error. */
export function isChangeOfMind(reason: unknown): boolean {
  return (reason instanceof Error ? reason.message : reason) === 'cancelled';
}
