import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { LoginService } from '../login.service';

let instances = 0;

/** Stands where a page has nothing else to show to somebody who isn't signed in. */
@Component({
  selector: 'qz-login-button',
  imports: [IonButton, TranslatePipe],
  template: `
    <ion-button expand="block" [id]="'open-login-modal-' + instanceId" (click)="login()">
      {{ 'button.loginregister' | translate }}
    </ion-button>
  `,
  styles: `
    :host {
      display: block;
      margin-top: 16px;
    }
  `,
})
export class LoginButtonComponent {
  private readonly loginService = inject(LoginService);

  protected readonly instanceId = instances++;

  /** The page follows the store, so the answer is of no interest here. */
  protected login(): void {
    void this.loginService.loginWithModal();
  }
}
