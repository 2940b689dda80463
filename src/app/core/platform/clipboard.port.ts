import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class ClipboardPort {
  /** Fails where the system or the user doesn't allow it. */
  async write(text: string): Promise<void> {
    const { Clipboard } = await import('@capacitor/clipboard');
    await Clipboard.write({ string: text });
  }
}
