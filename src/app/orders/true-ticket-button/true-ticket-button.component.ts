import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { Html } from '@app/core/records';
import { injectStillHere } from '@app/core/routing/still-here';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { JwtService } from './jwt.service';
import { JwtStore } from './jwt.store';

/** Opens the customer's wallet at the provider that holds the edition's tickets. */
@Component({
  selector: 'qz-true-ticket-button',
  imports: [IonButton, IonSpinner, SafeHtmlPipe, TranslatePipe],
  template: `
    @if (text() !== undefined) {
      <div class="text" [innerHTML]="text() | safeHtml"></div>
    }
    <ion-button expand="block" [fill]="fill()" [disabled]="store.loading()" (click)="getToken()">
      @if (store.loading()) {
        <ion-spinner [attr.aria-label]="'loading.labels.wait' | translate" />
      } @else {
        {{ 'true-ticket.button' | translate }}
      }
    </ion-button>
  `,
  styleUrl: './true-ticket-button.component.css',
  providers: [JwtService, JwtStore],
  host: { '[class.card]': 'text() !== undefined' },
})
export class TrueTicketButtonComponent {
  private readonly systemBrowser = inject(SystemBrowserPort);
  private readonly rememberPage = injectStillHere();
  protected readonly store = inject(JwtStore);

  /** Stands above the button. */
  readonly text = input<Html>();
  readonly fill = input<'solid' | 'outline'>('solid');

  /** The address at which the back end signs the customer in at the provider. */
  private readonly url = `${inject(SALESCHANNEL_CONFIG)().BASE_API_URL}/ext/session/cookie`;

  protected getToken(): void {
    const isStillHere = this.rememberPage();
    this.store.getJWT({
      callback: (token) => {
        if (isStillHere()) this.openBrowserUrl(token);
      },
    });
  }

  private openBrowserUrl(token: string): void {
    void this.systemBrowser.open(`${this.url}?token=${token}`);
  }
}
