import { inject, Injectable } from '@angular/core';
import type { InAppBrowser } from '@app/core/records';
import { RUNTIME } from './runtime';

/** What the app uses of the native shell's browser plugin. */
interface BrowserPlugin {
  open(url: string, target: '_blank', options: string): BrowserWindow;
}

interface BrowserWindow {
  addEventListener(name: 'loadstop' | 'exit', listener: (event?: { url?: string }) => void): void;
  show(): void;
  close(): void;
}

/** The in-app browser keeps its cookies, so that people stay signed in at their bank. */
const OPTIONS =
  'clearcache=no,clearsessioncache=no,location=yes,hidden=yes,zoom=no,hardwareback=no,usewkwebview=yes';

@Injectable({ providedIn: 'root' })
export class InAppBrowserPort {
  private readonly runtime = inject(RUNTIME);

  /** Loads a web page unseen, until it is told to show. Undefined where the plugin is missing, as in a browser. */
  open(url: string): InAppBrowser | undefined {
    const { cordova } = window as { cordova?: { InAppBrowser?: BrowserPlugin } };
    if (!this.runtime.isNative || !cordova?.InAppBrowser || !/^https?:\/\//i.test(url)) return undefined;
    const browser = cordova.InAppBrowser.open(url, '_blank', OPTIONS);
    const next = (name: 'loadstop' | 'exit') =>
      new Promise<string>((resolve) => {
        browser.addEventListener(name, (event) => resolve(event?.url ?? ''));
      });
    return {
      loaded: next('loadstop').then(() => undefined),
      closed: next('exit'),
      show: () => browser.show(),
      close: () => browser.close(),
    };
  }
}
