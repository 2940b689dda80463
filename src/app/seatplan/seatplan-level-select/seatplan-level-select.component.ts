/*
 * Takes the levels and the selected one from its parent and keeps only whether the list is open. A
 * choice leaves as an event and changes nothing here, so another level counts as selected only
 * once the parent passes it back in. The list closes on a choice, on Escape, or through the
 * callback given to `closeByBackButton`.
 */
import { Component, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark, chevronDown } from 'ionicons/icons';
import { closeByBackButton } from '@app/core/overlays/close-by-back-button';
import type { SeatplanLevel } from '@app/core/records';
import { ClickOutsideDirective } from '@app/shared/directives/click-outside.directive';
import { CustomValuesPipe } from '@app/shared/pipes/custom-values.pipe';
import type { Collection } from '@app/shared/pipes/values-of';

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
    closeByBackButton(this.isOpen, () => this.isOpen.set(false));
  }

  /**
   * Closes the list before the parent hears of the choice. Choosing the level that is already
   * selected emits as well.
   */
  protected select(level: SeatplanLevel): void {
    this.isOpen.set(false);
    this.qzSelectLevel.emit(level);
  }
}
