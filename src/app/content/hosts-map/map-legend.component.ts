import { Component, computed, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import type { Host } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { inLegendOrder, labelOf } from './map-rules';

/** Says which label stands for which host. Those that have no place on the map are listed, too. */
@Component({
  selector: 'qz-map-legend',
  imports: [CardModeDirective, IonButton, IonCard, IonIcon, TranslatePipe],
  template: `
    <ion-card qzCardMode>
      <ul [attr.aria-label]="'map.legend.open' | translate">
        @for (host of rows(); track host.id) {
          <li>
            <b>{{ labelOf(host) }}</b>
            <span>{{ host.hostBasicInfo.name }}</span>
            <ion-button
              fill="clear"
              [attr.aria-label]="'button.moreinformation' | translate"
              [attr.aria-description]="host.hostBasicInfo.name"
              (click)="qzSelect.emit(host)"
            >
              <ion-icon slot="icon-only" name="information-circle-outline" aria-hidden="true" />
            </ion-button>
          </li>
        }
      </ul>
    </ion-card>
  `,
  styles: `
    ion-card {
      margin: 0;
      color: inherit;
      font-size: 0.9375rem;
    }

    ul {
      max-height: 35vh;
      margin: 0;
      padding: 0;
      overflow-y: auto;
      overscroll-behavior: contain;
    }

    li {
      display: grid;
      grid-template-columns: 3rem minmax(0, 1fr) auto;
      gap: 4px;
      align-items: center;
      padding: 0 4px;
      overflow-wrap: anywhere;
    }

    li + li {
      border-top: 1px solid var(--ion-border-color);
    }

    span {
      padding-block: 4px;
    }

    b {
      color: var(--ion-color-primary);
      text-align: center;
    }
  `,
})
export class MapLegendComponent {
  readonly hosts = input.required<Host[]>();
  readonly qzSelect = output<Host>();

  protected readonly rows = computed(() => inLegendOrder(this.hosts()));
  protected readonly labelOf = labelOf;

  constructor() {
    addIcons({ informationCircleOutline });
  }
}
