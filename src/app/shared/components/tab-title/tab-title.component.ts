/*
 * Draws the projected title and, if the configuration or the page asks for it, a search button
 * that opens the search through the tab navigation.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';

/** The large title of a tab's first page, with the way to the search beside it. */
@Component({
  selector: 'qz-tab-title',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <h1><ng-content /></h1>
    @if (showSearch()) {
      <ion-button
        class="floating"
        fill="clear"
        color="dark"
        [attr.aria-label]="'button.search' | translate"
        (click)="openSearch()"
      >
        <ion-icon slot="icon-only" name="search-outline" aria-hidden="true" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 68px;
      padding: 16px var(--qz-platform-spacing) 8px;
    }

    h1 {
      margin: 0;
      font-size: min(2rem, 12vw);
    }
  `,
})
export class TabTitleComponent {
  private readonly openInTab = injectOpenInTab();
  /**
   * Must stay above `showSearch`: fields are initialized in order, and that one's default reads
   * this configuration. The default is taken once, when the component is created, so a later
   * change of the configuration doesn't reach it. Without a `tabbarHeader` it is undefined, which
   * hides the button.
   */
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** Left to the edition, unless the page needs the search. */
  readonly showSearch = input(this.saleschannelConfig().APP_CONFIG.components.tabbarHeader?.showSearch);

  constructor() {
    addIcons({ searchOutline });
  }

  protected openSearch(): void {
    this.openInTab(['search']);
  }
}
