/*
 * Renders the shared card template with its plain styles, choosing just the form of the lottery
 * note.
 */
import { Component } from '@angular/core';
import { CalendarListEventItemBase } from '../calendar-list-event-item-base';
import type { LotteryNote } from '../card-row';
import { CARD_ROW } from '../card-row';

/** A card under its time. */
@Component({
  selector: 'qz-calendar-list-event-item-pnz',
  imports: CARD_ROW,
  templateUrl: '../card-row.html',
  styleUrls: ['../../../shared/card-button.css', '../card-row.css'],
})
export class CalendarListEventItemPnzComponent extends CalendarListEventItemBase {
  /**
   * Read by the shared template, so the value must be one that `LotteryNote` lists.
   */
  protected readonly lotteryNote: LotteryNote = 'line';
}
