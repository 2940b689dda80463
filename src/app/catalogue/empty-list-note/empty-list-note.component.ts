/*
 * Wraps the shared empty state around a single button; it takes no inputs, so whoever places it
 * decides when the note is due.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';

/** Says that a list of events turned out empty, and leads to the feed. */
@Component({
  selector: 'qz-empty-list-note',
  imports: [ContentStateComponent, IonButton, TranslatePipe],
  template: `
    <qz-content-state state="empty" text="performance.list.noevents">
      <ion-button fill="outline" (click)="navigateHome()">{{ 'button.browse' | translate }}</ion-button>
    </qz-content-state>
  `,
})
export class EmptyListNoteComponent {
  private readonly navController = inject(NavController);

  protected navigateHome(): void {
    // Plays the transition of going back, even if the user never came from the feed. Nothing waits
    // for the promise.
    void this.navController.navigateBack('/app/home');
  }
}
