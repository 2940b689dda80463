import { Injectable } from '@angular/core';
import { injectModalController } from '@app/core/overlays/overlay-controllers';

/** Lets the user sign in on the spot. */
@Injectable({ providedIn: 'root' })
export class LoginService {
  private readonly modalController = injectModalController();

  /** Tells whether the user has signed in. */
  async loginWithModal(): Promise<boolean> {
    const { LoginComponent } = await import('./login/login.component');
    const controller = await this.modalController();
    const modal = await controller.create({
      component: LoginComponent,
      backdropDismiss: false,
      cssClass: 'login-modal',
    });
    await modal.present();
    const { data } = await modal.onWillDismiss<{ authenticated: boolean }>();
    return data?.authenticated ?? false;
  }
}
