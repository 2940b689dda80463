import { Component, inject, input } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { RouterService } from '@app/core/routing/router.service';
import { BackButtonComponent } from '../back-button/back-button.component';

/** Stands in for a page that is still to come, and says what it will be. */
@Component({
  selector: 'qz-upcoming-page',
  imports: [BackButtonComponent, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
  template: `
    <ion-header>
      <ion-toolbar>
        @if (isModal() || !isTabRoot) {
          <ion-buttons slot="start"><qz-back-button [isModal]="isModal()" /></ion-buttons>
        }
        <ion-title>{{ 'upcoming.title' | translate }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding ion-text-center">
      <p>{{ text() | translate }}</p>
    </ion-content>
  `,
  // The header and the content have to be the page's own children.
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class UpcomingPageComponent {
  /** A translation key. */
  readonly text = input.required<string>();
  readonly isModal = input(false);

  protected readonly isTabRoot = isTabRoot(inject(RouterService));
}

function isTabRoot({ currentUrl, currentUrlLength }: RouterService): boolean {
  return currentUrl.startsWith('/app/') && currentUrlLength === 2;
}
