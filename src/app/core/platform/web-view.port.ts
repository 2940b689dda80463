import { Injectable } from '@angular/core';

/** The page that the app runs in. */
@Injectable({ providedIn: 'root' })
export class WebViewPort {
  /**
   * Leaves the running app. Its own start address restarts it, from whatever page the user is on: the browser resolves
   * it against the document's base. A "mailto:" address opens the mail client instead.
   */
  load(address: string): void {
    // Browsers keep a page that was left, and "back" would show it with all that a signed-out customer had on it.
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted) this.reload();
    });
    location.href = address;
  }

  reload(): void {
    location.reload();
  }
}
