import { Injectable } from '@angular/core';
import { Keyboard } from '@capacitor/keyboard';

@Injectable({ providedIn: 'root' })
export class KeyboardPort {
  /** The bar above an iPhone's keyboard, with "Done" and the arrows from field to field. */
  showAccessoryBar(): Promise<void> {
    return Keyboard.setAccessoryBarVisible({ isVisible: true });
  }
}
