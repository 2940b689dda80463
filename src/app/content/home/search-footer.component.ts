import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';

/** Offers the search to those who have come to the end of the feed. */
@Component({
  selector: 'qz-search-footer',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <h2>{{ 'search.footer.label' | translate }}</h2>
    <ion-button (click)="openSearch()">
      {{ 'search.footer.button' | translate }}
      <ion-icon slot="end" name="search-outline" aria-hidden="true" />
    </ion-button>
  `,
  styleUrl: '../section-heading.css',
  styles: `
    :host {
      display: block;
      margin: 16px var(--qz-platform-spacing) 24px;
      padding: 28px 16px;
      border-radius: 8px;
      background: var(--ion-color-light);
      text-align: center;
      text-wrap: balance;
      /* While the feed is loaded anew, the browser would hold on to this, and end up below all tiles. */
      overflow-anchor: none;
    }

    ion-button {
      margin-top: 16px;
    }
  `,
})
export class SearchFooterComponent {
  private readonly openInTab = injectOpenInTab();

  constructor() {
    addIcons({ searchOutline });
  }

  protected openSearch(): void {
    this.openInTab(['search']);
  }
}
