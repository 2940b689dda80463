/*
 * Holds the inputs for one selectable date and passes a tap on to the parent. The flags come from
 * outside and start as false, so a date cannot be booked until the parent says so. The template
 * reads the inputs and calls emitBook, which decides whether the tap counts.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { SeatStateIconComponent } from '@app/catalogue/seat-state-icon/seat-state-icon.component';
import type { Performance } from '@app/core/records';
import { SeatState } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';

/** A date of an event among others to choose from. */
@Component({
  selector: 'qz-performance-selection-item',
  imports: [DateDisplayComponent, IonButton, IonItem, IonLabel, SeatStateIconComponent, TranslatePipe],
  templateUrl: './performance-selection-item.component.html',
  styleUrl: './performance-selection-item.component.css',
})
export class PerformanceSelectionItemComponent {
  readonly performance = input.required<Performance>();
  /** The event's zone. */
  readonly timeZoneId = input<string>();
  readonly performanceBookable = input(false);
  readonly eventPurchaseable = input(false);
  /** Sold on a page outside the app. */
  readonly externalEvent = input(false);

  readonly book = output();

  /**
   * A template reaches only members of its class, so the enum's values are exposed here.
   */
  protected readonly ALL_SEAT_STATES = Object.values(SeatState);

  protected emitBook(): void {
    // The check sits in front of the output, so a parent needs no check of its own.
    if (this.performanceBookable()) this.book.emit();
  }
}
