import { Injectable } from '@angular/core';
import { SplashScreen } from '@capacitor/splash-screen';

/** The system's own first picture; a browser has none. */
@Injectable({ providedIn: 'root' })
export class SplashScreenPort {
  hide(): Promise<void> {
    return SplashScreen.hide();
  }
}
