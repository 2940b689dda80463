import { Component, effect, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { NetworkPort } from '@app/core/platform/network.port';

/**
 * Stands where content will be, or at the end of what there is so far. What could not be fetched is tried again when
 * the user asks for it, and as soon as the network is back.
 */
@Component({
  selector: 'qz-loading-state',
  imports: [IonButton, IonSpinner, TranslatePipe],
  template: `
    @if (hasFailed()) {
      <p role="alert">{{ 'loading.failed' | translate }}</p>
      <ion-button fill="outline" shape="round" (click)="retry.emit()">
        {{ 'button.retry' | translate }}
      </ion-button>
    } @else {
      <ion-spinner [attr.aria-label]="'loading.labels.wait' | translate" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-height: 60%;
      padding: 24px;
      text-align: center;
    }

    p {
      max-width: 20rem;
      margin: 0 0 16px;
      color: var(--ion-color-medium);
      line-height: 1.4;
      text-wrap: balance;
    }
  `,
})
export class LoadingStateComponent {
  readonly hasFailed = input(false);
  readonly retry = output();

  constructor() {
    const { backOnline$ } = inject(NetworkPort);
    effect((onCleanup) => {
      if (!this.hasFailed()) return;
      const reconnection = backOnline$.subscribe(() => this.retry.emit());
      onCleanup(() => reconnection.unsubscribe());
    });
  }
}
