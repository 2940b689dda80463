/*
 * Shows a single row whose purpose depends on a flag in the store. While no update is known, a tap
 * dispatches a check; once one is known, a tap dispatches its installation. The component keeps no
 * state of its own, so the row changes only when the selector delivers another value.
 */
import { Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { syncOutline } from 'ionicons/icons';
import { AppUpdateActions } from '@app/store/app-update/app-update.actions';
import { AppUpdateSelectors } from '@app/store/app-update/app-update.selectors';

/** Looks for a newer version of the app, or installs the one that was found. */
@Component({
  selector: 'qz-app-update',
  imports: [IonItem, IonLabel, TranslatePipe],
  template: `
    @if (updateAvailable()) {
      <ion-item button lines="inset" detail detailIcon="sync-outline" (click)="updateApp()">
        <ion-label>{{ 'update.available' | translate }}</ion-label>
      </ion-item>
    } @else {
      <ion-item button lines="inset" detail detailIcon="sync-outline" (click)="checkForUpdate(true)">
        <ion-label>{{ 'update.check' | translate }}</ion-label>
      </ion-item>
    }
  `,
})
export class AppUpdateComponent {
  private readonly store = inject(Store);

  protected readonly updateAvailable = this.store.selectSignal(AppUpdateSelectors.selectUpdateAvailable);

  constructor() {
    // Ionicons also registers syncOutline under its kebab-case name, which is how detailIcon
    // refers to it in both rows.
    addIcons({ syncOutline });
  }

  /**
   * The template passes true, as the check is started by a tap.
   */
  protected checkForUpdate(manually: boolean): void {
    this.store.dispatch(AppUpdateActions.checkForUpdate({ manually }));
  }

  protected updateApp(): void {
    this.store.dispatch(AppUpdateActions.updateApp());
  }
}
