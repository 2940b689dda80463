import { Injectable } from '@angular/core';

/** Brings the scripts of outside services into the page, each of them once. */
@Injectable({ providedIn: 'root' })
export class ScriptLoader {
  private readonly scripts = new Map<string, Promise<unknown>>();

  /** A script that didn't arrive, or didn't match its digest, is fetched anew with the next call. */
  async load(url: string, integrity?: string): Promise<void> {
    if (!this.scripts.has(url)) this.scripts.set(url, this.append(url, integrity));
    await this.scripts.get(url);
  }

  /** For a script that has to run once more: the next call fetches it anew. What it has left in the page stays. */
  forget(url: string): void {
    this.scripts.delete(url);
    document.querySelector(`script[src="${CSS.escape(url)}"]`)?.remove();
  }

  private append(url: string, integrity?: string): Promise<unknown> {
    return new Promise((resolve, reject) => {
      const script = document.createElement('script');
      // The browser checks another host's file only when it may read it.
      if (integrity) Object.assign(script, { integrity, crossOrigin: 'anonymous' });
      script.src = url;
      script.onload = resolve;
      script.onerror = () => {
        script.remove();
        this.scripts.delete(url);
        // The query may hold a key.
        reject(new Error(`Could not load ${url.split('?')[0]}`));
      };
      document.head.append(script);
    });
  }
}
