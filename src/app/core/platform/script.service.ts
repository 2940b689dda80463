import { inject, Injectable } from '@angular/core';
import { ScriptLoader } from './script-loader';

/** Loads scripts that leave a global object in the page. */
@Injectable({ providedIn: 'root' })
export class ScriptService {
  private readonly scripts = inject(ScriptLoader);
  private readonly addresses = new Map<string, string>();

  /** Gives the script's global object. Another address than the last one makes it anew. */
  async registerScript<T>(url: string, globalName: string): Promise<T> {
    if (this.addresses.get(globalName) !== url) this.cleanup(globalName);
    this.addresses.set(globalName, url);
    await this.scripts.load(url, undefined, this.getElemId(globalName));
    const object = (window as unknown as Record<string, T | undefined>)[globalName];
    if (object) return object;
    this.cleanup(globalName);
    throw new Error(`The script has brought no "${globalName}".`);
  }

  /** Lets the script load anew. Its global object stays, since the next run finds in it what there is to tidy up. */
  cleanup(globalName: string): void {
    const url = this.addresses.get(globalName);
    if (url) this.scripts.forget(url);
    this.addresses.delete(globalName);
  }

  /** The id of the script's element. */
  getElemId(globalName: string): string {
    return `qz-paypal-script-elem-${globalName}`;
  }
}
