/*
 * Draws a coloured ticket icon for a seat state, provided that state is among those to be shown.
 * The list comes from the sales channel's configuration unless the parent sets its own, and the
 * matching state then selects both the colour and the spoken label.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { ticketOutline } from 'ionicons/icons';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { SeatState } from '@app/core/records';

/**
 * The record type makes the compiler demand a colour for each state, so a new state can't be
 * forgotten here.
 */
const COLORS: Record<SeatState, string> = {
  ENOUGH: 'primary',
  LOW: 'warning',
  FULL: 'danger',
  IRRELEVANT: 'primary',
};

/** A ticket that warns of few or no seats. Each edition decides which states are worth a sign. */
@Component({
  selector: 'qz-seat-state-icon',
  imports: [IonIcon, TranslatePipe],
  template: `
    @if (shownState(); as state) {
      <ion-icon
        name="ticket-outline"
        [color]="COLORS[state]"
        [size]="size()"
        [attr.aria-label]="'performance.seat-states.' + state | translate"
      />
    }
  `,
  styles: `
    ion-icon {
      margin-inline-start: 6px;
      vertical-align: text-bottom;
    }
  `,
  host: { '[attr.slot]': 'slot()' },
})
export class SeatStateIconComponent {
  readonly seatState = input<SeatState>();
  readonly size = input<string>();
  /** The place in a list item. */
  readonly slot = input<string>();
  /**
   * The configuration is read once, when the component is created. A list from the parent replaces
   * it and isn't merged with it.
   */
  readonly showStates = input<readonly SeatState[]>(
    inject(SALESCHANNEL_CONFIG)().APP_CONFIG.performanceSeatStateIndicator ?? [],
  );

  protected readonly COLORS = COLORS;
  /**
   * Undefined both for a missing state and for one not listed, and then no icon is drawn. With
   * only FULL listed, LOW yields undefined.
   */
  protected readonly shownState = computed(() =>
    this.showStates().find((state) => state === this.seatState()),
  );

  constructor() {
    addIcons({ ticketOutline });
  }
}
