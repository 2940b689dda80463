/*
 * Shows an explanation with one button and emits the address it was given when that is tapped. It
 * sends nothing itself: the parent makes the request and sets the loading input meanwhile. That
 * input disables the button and puts a spinner in place of the label, with the same text as its
 * accessible name.
 */
import { Component, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';

/** Offers to ask somebody who has an account for the permission to book tickets in their name. */
@Component({
  selector: 'qz-obtain-user-exists',
  imports: [IonButton, IonSpinner, TranslatePipe],
  template: `
    <h1 tabindex="-1">{{ 'package.select-people.modal.exist.title' | translate: { appName } }}</h1>
    <p>{{ 'package.select-people.modal.exist.subtitle' | translate }}</p>
    <ion-button expand="block" [disabled]="showLoading()" (click)="requestPermission()">
      @let label = 'package.select-people.modal.button.request' | translate;
      @if (showLoading()) {
        <ion-spinner [attr.aria-label]="label" />
      } @else {
        {{ label }}
      }
    </ion-button>
  `,
  styleUrl: '../obtain-other-user/slide.css',
})
export class ObtainUserExistsComponent {
  readonly email = input('');
  readonly showLoading = input(false);
  readonly qzClick = output<string>();

  protected readonly appName = inject(SALESCHANNEL_CONFIG)().AppName;

  protected requestPermission(): void {
    // Read at the tap, so the parent gets the address that is bound at that moment.
    this.qzClick.emit(this.email());
  }
}
