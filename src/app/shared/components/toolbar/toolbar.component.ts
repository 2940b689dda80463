import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { BackButtonComponent } from '../back-button/back-button.component';
import { CloseButtonComponent } from '../close-button/close-button.component';

/**
 * What the `ion-header` of an inner page or a modal holds: the title, with the way back before it or the close button
 * behind it. An element marked `start` replaces the way back; one marked `end` is a further button.
 */
@Component({
  selector: 'qz-toolbar',
  imports: [BackButtonComponent, CloseButtonComponent, IonButtons, IonTitle, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        <ng-content select="[start]">
          @if (!isModal()) {
            <qz-back-button [defaultHref]="defaultHref()" />
          }
        </ng-content>
      </ion-buttons>
      <ion-title
        ><span><ng-content /></span
      ></ion-title>
      <ion-buttons slot="end">
        <ng-content select="[end]" />
        @if (isModal()) {
          <qz-close-button (click)="qzClose.emit()" />
        }
      </ion-buttons>
    </ion-toolbar>
  `,
  styles: `
    :host {
      display: block;
    }

    /* Ionic would cut a title after its first line. */
    span {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      line-height: 1.2;
      text-align: center;
      text-wrap: balance;
      white-space: normal;
    }
  `,
})
export class ToolbarComponent {
  readonly isModal = input(false, { transform: booleanAttribute });
  /** Where the way back leads when there is no page to go back to. */
  readonly defaultHref = input('app/home');
  readonly qzClose = output();
}
