import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heartCircleOutline, peopleCircleOutline } from 'ionicons/icons';
import type { AttendanceCount } from '../event-chips';

/** Tells on an event's picture how sought after the event is: in a word, else in numbers. */
@Component({
  selector: 'qz-demand-chips',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './demand-chips.component.html',
  styleUrl: './demand-chips.component.css',
})
export class DemandChipsComponent {
  readonly label = input<string | null>();
  readonly counts = input<readonly AttendanceCount[]>([]);

  protected readonly icons = { attending: 'people-circle-outline', interested: 'heart-circle-outline' };

  constructor() {
    addIcons({ heartCircleOutline, peopleCircleOutline });
  }
}
