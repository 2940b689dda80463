/*
 * Turns an order into the few values a row shows, and leads to its tickets or straight to its
 * program. The values are signals computed from the one required input, so they can't be read
 * before that is set. A click passes through onClickItem, which hands the choice on as a query
 * parameter.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bookOutline } from 'ionicons/icons';
import type { OrderItem } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { bookedDate } from '../booked-date';
import { isCancelled } from '../is-cancelled';

/** One booked performance as a short row. */
@Component({
  selector: 'qz-order-item-mini',
  imports: [DateDisplayComponent, IonButton, IonIcon, IonItem, IonLabel, SafeHtmlPipe, TranslatePipe],
  templateUrl: './order-item-mini.component.html',
  styleUrl: './order-item-mini.component.css',
})
export class OrderItemMiniComponent {
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  readonly orderItem = input.required<OrderItem>();

  protected readonly event = computed(() => this.orderItem().eventItem.basicEventInfo);
  /**
   * Skips a missing or empty part, so no stray comma appears: a city without a host gives the city
   * alone, and neither gives an empty text.
   */
  protected readonly place = computed(() =>
    [this.event().cityName, this.event().hostName].filter(Boolean).join(', '),
  );
  protected readonly date = computed(() => bookedDate(this.orderItem().eventItem));
  protected readonly cancelled = computed(() => isCancelled(this.orderItem()));
  /**
   * Both type and source are needed. An event without additional info simply has no program.
   */
  protected readonly hasProgram = computed(() => {
    const program = this.orderItem().eventItem.additionalEventInfo?.program;
    return !!program?.type && !!program.src;
  });

  constructor() {
    addIcons({ bookOutline });
  }

  protected onClickItem(event: Event, { showProgram = false } = {}): void {
    // Keeps the click from handlers on enclosing elements, which would otherwise run as well.
    event.stopPropagation();
    // The path is relative to the current route, so the tickets open below it. The parameter is
    // written in both cases and arrives as text, so a plain click gives 'false', which is itself
    // truthy.
    void this.navController.navigateForward(['ticket-details', this.orderItem().id], {
      relativeTo: this.route,
      queryParams: { showProgram },
    });
  }
}
