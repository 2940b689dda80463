import { Component } from '@angular/core';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventTagsComponent } from '../../event-items/event-tags/event-tags.component';
import { SeatStateIconComponent } from '../../seat-state-icon/seat-state-icon.component';
import { CalendarListEventItemBase } from '../calendar-list-event-item-base';

/** A line without a picture, but with the venue. */
@Component({
  selector: 'qz-calendar-list-event-item-kwr',
  imports: [DateDisplayComponent, EventTagsComponent, SafeHtmlPipe, SeatStateIconComponent],
  templateUrl: './calendar-list-event-item-kwr.component.html',
  styleUrls: [
    '../../../shared/card-button.css',
    '../ruled-row.css',
    './calendar-list-event-item-kwr.component.css',
  ],
})
export class CalendarListEventItemKwrComponent extends CalendarListEventItemBase {}
