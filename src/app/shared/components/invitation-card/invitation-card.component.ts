/*
 * Wraps the shared "empty" state in a card and fills its slots with a chip, a picture and a
 * button. The card fetches nothing and holds no state: its inputs go into the template, and a tap
 * on the button goes out through `qzClick`. Since the state passed on is fixed to "empty", the
 * inner component shows it without waiting for a session or a region, and its `retry` needs no
 * listener here.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward, heartOutline } from 'ionicons/icons';
import { CardModeDirective } from '../../directives/card-mode.directive';
import { ContentStateComponent } from '../content-state/content-state.component';

/** Stands in an empty list, and invites to fill it. All texts are translation keys. */
@Component({
  selector: 'qz-invitation-card',
  imports: [CardModeDirective, ContentStateComponent, IonButton, IonCard, IonIcon, TranslatePipe],
  template: `
    <ion-card qzCardMode>
      <qz-content-state state="empty" [text]="text()">
        <span emblem class="chip">
          <ion-icon name="heart-outline" aria-hidden="true" />
          {{ chip() | translate }}
        </span>
        <img [src]="picture()" alt="" width="240" height="160" />
        <ion-button fill="outline" (click)="qzClick.emit()">
          {{ action() | translate }}
          <ion-icon slot="end" name="arrow-forward" aria-hidden="true" />
        </ion-button>
      </qz-content-state>
    </ion-card>
  `,
  styles: `
    ion-card {
      --qz-state-spacing: 24px;

      max-width: var(--qz-reading-column);
      margin: 0 auto;
      color: inherit;
    }

    .chip {
      display: flex;
      gap: 8px;
      align-items: center;
      padding: 6px 14px;
      border-radius: 16px;
      background: var(--ion-color-light);
      font-size: 0.875rem;
      font-weight: 500;

      ion-icon {
        flex: none;
      }
    }

    :host-context([data-saleschannel='kwr']) .chip {
      display: none;
    }
  `,
})
export class InvitationCardComponent {
  /**
   * Hidden by the styles in the sales channel "kwr", but required there too.
   */
  readonly chip = input.required<string>();
  readonly text = input.required<string>();
  /**
   * Goes into the image's `src` as it is, without translation. Its `alt` is empty because the
   * picture is decoration.
   */
  readonly picture = input.required<string>();
  readonly action = input.required<string>();
  readonly qzClick = output();

  constructor() {
    addIcons({ arrowForward, heartOutline });
  }
}
