import { Injectable } from '@angular/core';
import type { Style } from '@capacitor/status-bar';
import { StatusBar } from '@capacitor/status-bar';

@Injectable({ providedIn: 'root' })
export class StatusBarPort {
  /** "DARK" is light text for a dark page, "LIGHT" dark text for a light one. Only in the native shell. */
  setStyle(style: `${Style}`): Promise<void> {
    return StatusBar.setStyle({ style: style as Style });
  }
}
