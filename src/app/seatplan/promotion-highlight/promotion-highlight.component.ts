/*
 * Renders a clear button that shows the given label beside a close icon and emits an event without
 * a value when it is clicked. It keeps no state, so whoever sets the label must also take the
 * highlight away.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { close } from 'ionicons/icons';

/** Names what the plan highlights, and ends it with a tap. */
@Component({
  selector: 'qz-promotion-highlight',
  imports: [IonButton, IonIcon, TranslatePipe],
  template: `
    <ion-button
      class="floating"
      fill="clear"
      [attr.aria-label]="label() + ': ' + ('button.remove' | translate)"
      (click)="qzRemoveHighlight.emit()"
    >
      <span>{{ label() }}</span>
      <ion-icon slot="end" name="close" aria-hidden="true" />
    </ion-button>
  `,
  styles: `
    :host {
      display: block;
      max-width: 50vw;
    }

    ion-button {
      --padding-start: 16px;
      --padding-end: 12px;

      max-width: 100%;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class PromotionHighlightComponent {
  readonly label = input.required<string>();
  readonly qzRemoveHighlight = output();

  constructor() {
    // The template names the icon as text, so the import alone wouldn't make it known to ion-icon
    // as "close".
    addIcons({ close });
  }
}
