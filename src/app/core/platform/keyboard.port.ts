import { inject, Injectable } from '@angular/core';
import { Keyboard } from '@capacitor/keyboard';
import { RUNTIME } from './runtime';

@Injectable({ providedIn: 'root' })
export class KeyboardPort {
  private readonly runtime = inject(RUNTIME);

  /** The bar above an iPhone's keyboard, with "Done" and the arrows from field to field. */
  showAccessoryBar(): Promise<void> {
    return Keyboard.setAccessoryBarVisible({ isVisible: true });
  }

  /** Does nothing in a browser, which closes its keyboard by itself. */
  async hide(): Promise<void> {
    if (this.runtime.isNative) await Keyboard.hide();
  }
}
