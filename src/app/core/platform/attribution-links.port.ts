import { Injectable } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { openedLinks } from './opened-links';

interface AttributionPlugin {
  initSession(): Promise<Record<string, unknown>>;
  logout(): Promise<void>;
}

const PLUGIN = 'AttributionLinks';
const attribution = registerPlugin<AttributionPlugin>(PLUGIN);

/** Branch: makes links that survive an installation of the app, and knows who followed them. */
@Injectable({ providedIn: 'root' })
export class AttributionLinksPort {
  private readonly takeOpenedLink = openedLinks(App);

  /**
   * What Branch knows about the link that has opened the app since the last call, under Branch's own keys. A native
   * shell without Branch reports plain links only; in a browser the router follows them.
   */
  async initSession(): Promise<Record<string, unknown>> {
    return Capacitor.isPluginAvailable(PLUGIN)
      ? attribution.initSession()
      : { '+non_branch_link': await this.takeOpenedLink() };
  }

  logout(): Promise<void> {
    return attribution.logout();
  }
}
