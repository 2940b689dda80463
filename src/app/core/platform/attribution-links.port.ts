import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor, registerPlugin } from '@capacitor/core';
import type { DeepLink } from '@app/core/records';
import { openedLinks } from './opened-links';

type Fields = Readonly<Record<string, unknown>>;

/** Something in the app that a link can lead to. */
export interface LinkedContent {
  /** The edition's key, a slash and the kind of content. */
  canonicalIdentifier: string;
  title?: string;
  contentDescription?: string;
  contentImageUrl?: string;
  contentMetadata?: Fields;
}

/** What Branch knows of a linked content, and makes its links from. */
export interface BranchUniversalObject {
  registerView(): Promise<void>;
  /** Lets the search of an iPhone find it. */
  listOnSpotlight(): Promise<void>;
  generateShortUrl(analytics: Fields, properties: Fields): Promise<DeepLink>;
}

interface ObjectId {
  id: string;
}

interface AttributionPlugin {
  initSession(): Promise<Record<string, unknown>>;
  logout(): Promise<void>;
  setIdentity(identity: { userId: string }): Promise<unknown>;
  disableTracking(options: { disabled: boolean }): Promise<void>;
  sendEvent(event: { name: string; parameters?: Fields }): Promise<void>;
  createObject(content: LinkedContent): Promise<ObjectId>;
  registerView(object: ObjectId): Promise<void>;
  listOnSpotlight(object: ObjectId): Promise<void>;
  generateShortUrl(link: ObjectId & { analytics: Fields; properties: Fields }): Promise<DeepLink>;
}

const PLUGIN = 'AttributionLinks';
const attribution = registerPlugin<AttributionPlugin>(PLUGIN);

/**
 * Branch: makes links that survive an installation of the app, and knows who followed them. Where it is missing, as in
 * a browser, only `isAvailable` and `initSession` work.
 */
@Injectable({ providedIn: 'root' })
export class AttributionLinksPort {
  private readonly takeOpenedLink = openedLinks(App);

  /** Whether links can be made here. */
  isAvailable(): boolean {
    return Capacitor.isPluginAvailable(PLUGIN);
  }

  /**
   * What Branch knows about the link that has opened the app since the last call, under Branch's own keys. A native
   * shell without Branch reports plain links only; in a browser the router follows them.
   */
  async initSession(): Promise<Record<string, unknown>> {
    return this.isAvailable()
      ? attribution.initSession()
      : { '+non_branch_link': await this.takeOpenedLink() };
  }

  logout(): Promise<void> {
    return attribution.logout();
  }

  setIdentity(userId: string): Promise<unknown> {
    return attribution.setIdentity({ userId });
  }

  disableTracking(disabled: boolean): Promise<void> {
    return attribution.disableTracking({ disabled });
  }

  sendBranchEvent(name: string, parameters?: Fields): Promise<void> {
    return attribution.sendEvent({ name, parameters });
  }

  async createBranchUniversalObject(content: LinkedContent): Promise<BranchUniversalObject> {
    const { id } = await attribution.createObject(content);
    return {
      registerView: () => attribution.registerView({ id }),
      listOnSpotlight: () => attribution.listOnSpotlight({ id }),
      generateShortUrl: (analytics, properties) =>
        attribution.generateShortUrl({ id, analytics, properties }),
    };
  }
}
