/*
 * Draws a header and an empty content state, either as a routed page or as a modal. In a modal the
 * toolbar's close button leads to `dismiss`, which closes the overlay; on a page there is a back
 * button instead, unless the page is the root of a tab.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RouterService } from '@app/core/routing/router.service';
import { BackButtonComponent } from '../back-button/back-button.component';
import { ContentStateComponent } from '../content-state/content-state.component';
import { ToolbarComponent } from '../toolbar/toolbar.component';

/** Stands in for a page that is still to come, and says what it will be. */
@Component({
  selector: 'qz-upcoming-page',
  imports: [
    BackButtonComponent,
    ContentStateComponent,
    IonContent,
    IonHeader,
    ToolbarComponent,
    TranslatePipe,
  ],
  template: `
    <ion-header>
      <qz-toolbar [isModal]="isModal()" (qzClose)="dismiss()">
        <ng-container start>
          @if (!isModal() && !isTabRoot) {
            <qz-back-button />
          }
        </ng-container>
        {{ 'upcoming.title' | translate }}
      </qz-toolbar>
    </ion-header>
    <ion-content><qz-content-state state="empty" [text]="text()" /></ion-content>
  `,
  // The header and the content have to be the page's own children.
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class UpcomingPageComponent {
  private readonly modalController = inject(ModalController);

  /** A translation key. */
  readonly text = input.required<string>();
  readonly isModal = input(false);

  /**
   * Read once, while the component is created, so later navigation doesn't change it. When it is
   * true, the container marked `start` is still projected but empty, and that keeps the toolbar
   * from falling back to its own back button.
   */
  protected readonly isTabRoot = isTabRoot(inject(RouterService));

  protected dismiss(): void {
    void this.modalController.dismiss();
  }
}

/**
 * Both conditions have to hold: `/app/home` with a length of 2 is a root, while a longer URL below
 * `/app/` is not.
 */
function isTabRoot({ currentUrl, currentUrlLength }: RouterService): boolean {
  return currentUrl.startsWith('/app/') && currentUrlLength === 2;
}
