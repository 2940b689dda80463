import { booleanAttribute, Component, computed, input, linkedSignal } from '@angular/core';
import type { IsoDate } from '@app/core/records';
import { displayDateInZone, formatDateTime, parseInZone } from '@app/core/records';
import type { DateTime } from '@app/core/records/date-time';

/** A date as the event's own clock shows it, with the zone's name for users whose clock differs. */
@Component({
  selector: 'qz-date-display',
  template: `{{ text() }}`,
  host: { '[style.white-space]': 'lineBreak() ? "pre-line" : null' },
})
export class DateDisplayComponent {
  readonly date = input<IsoDate | DateTime | null>();
  readonly format = input('EEE');
  readonly timeZoneId = input<string>();
  readonly hideTimeZoneInfo = input(false, { transform: booleanAttribute });
  /** Starts a new line after every comma. */
  readonly lineBreak = input(false, { transform: booleanAttribute });

  private readonly formattedDate = computed(() => {
    const date = this.date();
    if (!date) return undefined;
    const dateTime = typeof date === 'string' ? parseInZone(date, this.timeZoneId() || 'system') : date;
    if (!dateTime.isValid) return undefined;

    const format = this.format();
    const text = this.hideTimeZoneInfo()
      ? formatDateTime(dateTime, format)
      : displayDateInZone({ date: dateTime, format });
    return this.lineBreak() ? text.replaceAll(',', ', \n') : text;
  });

  /** Keeps the last date on screen while there is no other. */
  protected readonly text = linkedSignal<string | undefined, string>({
    source: this.formattedDate,
    computation: (text, previous) => text ?? previous?.value ?? '',
  });
}
