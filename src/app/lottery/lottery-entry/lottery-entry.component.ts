/*
 * Derives from one entry what its card in the list shows: picture, plain name, due date and
 * whether it leads on. The values are computed from the required input, so they follow the entry
 * when the list replaces it. A click is only reported, and the parent decides what it opens.
 */
import { AsyncPipe } from '@angular/common';
import { Component, computed, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import type { PreOrder } from '@app/core/records';
import { PreOrderStatus, STATUS_GROUPS, toPlainText } from '@app/core/records';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { ImageComponent } from '@app/shared/media/image/image.component';
import type { Countdown } from '@app/shared/pipes/countdown.pipe';
import { CountdownPipe } from '@app/shared/pipes/countdown.pipe';
import { LotteryDateHeaderComponent } from '../lottery-date-header/lottery-date-header.component';

const { WaitingForUser } = PreOrderStatus;

/** An entry in the list of a customer's lotteries. */
@Component({
  selector: 'qz-lottery-entry',
  imports: [
    AsyncPipe,
    CardModeDirective,
    CountdownPipe,
    ImageComponent,
    IonCard,
    IonIcon,
    LotteryDateHeaderComponent,
    TranslatePipe,
  ],
  templateUrl: './lottery-entry.component.html',
  styleUrl: './lottery-entry.component.css',
})
export class LotteryEntryComponent {
  readonly preOrder = input.required<PreOrder>();
  readonly qzClick = output();

  protected readonly event = computed(() => this.preOrder().event.basicEventInfo);
  /**
   * The large picture is preferred, and without either one there is no source.
   */
  protected readonly picture = computed(() => (this.event().largeFull ?? this.event().full)?.src);
  /**
   * The name may contain markup, which plain text in the card would show literally.
   */
  protected readonly name = computed(() => toPlainText(this.event().name));
  /** Until when a won entry has to be paid. */
  protected readonly dueDate = computed(() => {
    // Entries with another status get no due date, even if they carry one, so no countdown starts
    // for them.
    const { status, paymentDueDate } = this.preOrder();
    return status === WaitingForUser ? paymentDueDate : undefined;
  });
  /**
   * Each status outside the failed group leads on, also one that has no group.
   */
  protected readonly leadsOn = computed(() => STATUS_GROUPS[this.preOrder().status] !== 'failed');

  constructor() {
    // Ionicons finds an icon by its name only after it has been registered.
    addIcons({ chevronForward });
  }

  /**
   * Units that the countdown leaves out count as 0 and so don't affect the result. With 0 hours
   * and -1 minutes the smallest amount is -1, and the time is over; with all at 0 it still runs.
   */
  protected isRunning({ days = 0, hours = 0, minutes = 0, seconds = 0 }: Countdown): boolean {
    return Math.min(days, hours, minutes, seconds) >= 0;
  }
}
