/*
 * Shows a title with the app's name, an explanation and a button. A tap emits an event without a
 * value and closes nothing by itself, so the parent has to act on it.
 */
import { Component, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** Says that somebody can't be asked for a permission before their first sign-in to the app. */
@Component({
  selector: 'qz-obtain-user-exists-external',
  imports: [IonButton, TranslatePipe],
  template: `
    <h1 tabindex="-1">{{ 'package.select-people.modal.exists-external.title' | translate: { appName } }}</h1>
    <p>{{ 'package.select-people.modal.exists-external.subtitle' | translate }}</p>
    <ion-button expand="block" (click)="handleClick()">{{ 'button.close' | translate }}</ion-button>
  `,
  styleUrl: '../obtain-other-user/slide.css',
})
export class ObtainUserExistsExternalComponent {
  readonly qzClick = output();

  /**
   * Read once at creation, so a later change of the configuration doesn't show in the title.
   */
  protected readonly appName = inject(SALESCHANNEL_CONFIG)().AppName;

  protected handleClick(): void {
    this.qzClick.emit();
  }
}
