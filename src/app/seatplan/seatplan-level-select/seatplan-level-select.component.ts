import { Component, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark, chevronDown } from 'ionicons/icons';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import type { SeatplanLevel } from '@app/core/records';
import { ClickOutsideDirective } from '@app/shared/directives/click-outside.directive';
import { CustomValuesPipe } from '@app/shared/pipes/custom-values.pipe';
import type { Collection } from '@app/shared/pipes/values-of';

/** An open list closes before its page. */
const BACK_BUTTON_PRIORITY = 4;

/** Chooses the tier of the house that is on show. */
@Component({
  selector: 'qz-seatplan-level-select',
  imports: [ClickOutsideDirective, CustomValuesPipe, IonIcon, TranslatePipe],
  templateUrl: './seatplan-level-select.component.html',
  styleUrl: './seatplan-level-select.component.css',
  host: { '(keydown.escape)': 'isOpen.set(false)' },
})
export class SeatplanLevelSelectComponent {
  readonly levels = input<Collection<SeatplanLevel>>([]);
  readonly selectedLevel = input<SeatplanLevel>();
  readonly qzSelectLevel = output<SeatplanLevel>();

  protected readonly isOpen = signal(false);

  constructor() {
    addIcons({ checkmark, chevronDown });
    holdBackButton(BACK_BUTTON_PRIORITY, () => this.isOpen.set(false), this.isOpen);
  }

  protected select(level: SeatplanLevel): void {
    this.isOpen.set(false);
    this.qzSelectLevel.emit(level);
  }
}
