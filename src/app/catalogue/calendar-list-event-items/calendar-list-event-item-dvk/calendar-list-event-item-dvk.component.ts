/*
 * Fills the shared card template with tighter spacing, a larger title and the line form of the
 * lottery note, leaving data and tapping to the base class.
 */
import { Component } from '@angular/core';
import { CalendarListEventItemBase } from '../calendar-list-event-item-base';
import type { LotteryNote } from '../card-row';
import { CARD_ROW } from '../card-row';

/** A card under its time, tight and with a strong title. */
@Component({
  selector: 'qz-calendar-list-event-item-dvk',
  imports: CARD_ROW,
  templateUrl: '../card-row.html',
  styleUrls: ['../../../shared/card-button.css', '../card-row.css'],
  styles: `
    :host {
      --gap: 4px;
      --title-size: 1.125rem;
    }
  `,
})
export class CalendarListEventItemDvkComponent extends CalendarListEventItemBase {
  /**
   * Expected by the spec as 'LOTTERY TICKETS'; 'chip' gives 'Lottery'.
   */
  protected readonly lotteryNote: LotteryNote = 'line';
}
