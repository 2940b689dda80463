import type { OnInit } from '@angular/core';
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';
import { DateTime } from '@app/core/records/date-time';

/** Opens the device's own date picker. Its label stands in the wrapper. */
@Component({
  selector: 'qz-datetime-field',
  imports: [FormlyAttributes, IonInput, ReactiveFormsModule],
  template: `
    <ion-input
      [type]="$any(props.type) ?? 'date'"
      [attr.aria-describedby]="id + '-error'"
      [formControl]="formControl"
      [formlyAttributes]="field"
    />
  `,
  styleUrl: '../field-control.css',
})
export class DatetimeFieldComponent extends FieldType<FieldTypeConfig> implements OnInit {
  ngOnInit(): void {
    const { value } = this.formControl as { value: unknown };
    const takesDay = (this.props.type ?? 'date') === 'date';
    if (takesDay && typeof value === 'string' && value.includes('T')) this.formControl.setValue(toDay(value));
  }
}

/**
 * The day that begins at a stored moment. The date picker can't show the moment. In most zones a day begins within half a
 * day of the same day in UTC.
 */
const toDay = (value: string): string =>
  DateTime.fromISO(value, { zone: 'utc' }).plus({ hours: 11 }).toISODate() ?? value;
