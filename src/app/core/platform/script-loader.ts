import { Injectable } from '@angular/core';

/** Brings the scripts and style sheets of outside services into the page, each of them once. */
@Injectable({ providedIn: 'root' })
export class ScriptLoader {
  private readonly files = new Map<string, Promise<unknown>>();

  /** A file that didn't arrive, or didn't match its digest, is fetched anew with the next call. */
  async load(url: string, integrity?: string, id?: string): Promise<void> {
    const createScript = () =>
      Object.assign(document.createElement('script'), { src: url, ...(id && { id }) });
    await this.loadOnce(url, createScript, integrity);
  }

  async loadStyleSheet(url: string, integrity?: string): Promise<void> {
    const createLink = () => Object.assign(document.createElement('link'), { rel: 'stylesheet', href: url });
    await this.loadOnce(url, createLink, integrity);
  }

  /** For a script that has to run once more: the next call fetches it anew. What it has left in the page stays. */
  forget(url: string): void {
    this.files.delete(url);
    document.querySelector(`script[src="${CSS.escape(url)}"]`)?.remove();
  }

  private async loadOnce(
    url: string,
    create: () => HTMLScriptElement | HTMLLinkElement,
    integrity?: string,
  ): Promise<void> {
    if (!this.files.has(url)) this.files.set(url, this.append(url, create(), integrity));
    await this.files.get(url);
  }

  private append(
    url: string,
    element: HTMLScriptElement | HTMLLinkElement,
    integrity?: string,
  ): Promise<unknown> {
    return new Promise((resolve, reject) => {
      // The browser checks another host's file only when it may read it.
      if (integrity) Object.assign(element, { integrity, crossOrigin: 'anonymous' });
      element.onload = resolve;
      element.onerror = () => {
        element.remove();
        this.files.delete(url);
        // The query may hold a key.
        reject(new Error(`Could not load ${url.split('?')[0]}`));
      };
      document.head.append(element);
    });
  }
}
