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

/** The service that makes links which survive an installation, and knows who followed them. */
@Injectable({ providedIn: 'root' })
export class AttributionLinksPort {
  private readonly takeOpenedLink = openedLinks(App);

  /**
   * What is known about the link that has opened the app since the last call, under the service's own keys. An app
   * without the service hears of plain links only; in a browser the router follows them.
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
