/*
 * Lists the further actions for an order inside a popover and closes it with the one that was
 * tapped. It carries out none of them itself: the choice travels through the dismissal back to the
 * page that opened the menu.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  calendarOutline,
  informationCircleOutline,
  mailOutline,
  mapOutline,
  walletOutline,
} from 'ionicons/icons';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { OrderItem } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { bookedDate } from '../booked-date';

/** What the menu closes with, unless the user turns away. */
export type TicketMenuChoice = 'event' | 'venue' | 'calendar' | 'wallet' | 'resend';

/** What else can be done with the tickets of an order. */
@Component({
  selector: 'qz-ticket-menu',
  imports: [IonButton, IonIcon, IonItem, IonLabel, IonList, SafeHtmlPipe, TranslatePipe],
  templateUrl: './ticket-menu.component.html',
})
export class TicketMenuComponent {
  private readonly popoverController = inject(PopoverController);

  /**
   * The page sets both inputs by name through the popover's props, so renaming one here means
   * renaming it there.
   */
  readonly orderItem = input.required<OrderItem>();
  readonly isPassbookAvailable = input(false);

  protected readonly event = computed(() => this.orderItem().eventItem);
  protected readonly date = computed(() => bookedDate(this.event()));

  constructor() {
    // Icons are registered under their dashed names, so walletOutline is found as wallet-outline.
    addIcons({ calendarOutline, informationCircleOutline, mailOutline, mapOutline, walletOutline });
  }

  /**
   * Without a choice the popover closes with undefined, on which the page does nothing.
   */
  protected close(choice?: TicketMenuChoice): void {
    void this.popoverController.dismiss(choice);
  }
}
