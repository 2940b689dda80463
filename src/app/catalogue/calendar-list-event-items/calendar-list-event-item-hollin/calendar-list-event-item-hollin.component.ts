import { Component } from '@angular/core';
import { CalendarListEventItemBase } from '../calendar-list-event-item-base';
import type { LotteryNote } from '../card-row';
import { CARD_ROW } from '../card-row';

/** A card under its time; an open lottery is one of its chips. */
@Component({
  selector: 'qz-calendar-list-event-item-hollin',
  imports: CARD_ROW,
  templateUrl: '../card-row.html',
  styleUrls: ['../../../shared/card-button.css', '../card-row.css'],
})
export class CalendarListEventItemHollinComponent extends CalendarListEventItemBase {
  protected readonly lotteryNote: LotteryNote = 'chip';
}
