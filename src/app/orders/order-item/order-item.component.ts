/*
 * Draws an order as a card with a text and a picture, and opens its tickets on a tap.
 * OrderItemBase supplies the event, the date and the cancelled state. The colours are computed
 * here and set as custom properties on the host element, from where the styles of the card inherit
 * them.
 */
import { Component, computed, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward } from 'ionicons/icons';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { orderColors } from './order-colors';
import { OrderItemBase } from './order-item-base';
import { OrderPictureComponent } from './order-picture.component';

/** The card of a booked performance, in the colour of the event's category. It leads to the tickets. */
@Component({
  selector: 'qz-order-item',
  imports: [
    CardModeDirective,
    DateDisplayComponent,
    IonCard,
    IonIcon,
    OrderPictureComponent,
    SafeHtmlPipe,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './order-item.component.html',
  styleUrls: ['../../shared/card-button.css', './order-card.css', './order-item.component.css'],
  host: { '[style]': 'colors()' },
})
export class OrderItemComponent extends OrderItemBase {
  private readonly navController = inject(NavController);

  protected readonly colors = computed(() => {
    // The first tag alone decides. Without a colour no property is set and the stylesheets' own
    // values apply, whereas a colour that can't be read makes orderColors fall back to black.
    const color = this.orderItem().eventItem.additionalEventInfo?.tags?.[0]?.color;
    return color ? orderColors(color) : {};
  });
  /** Some tickets lie at the box office, or come by e-mail. */
  protected readonly hasBarcode = computed(() =>
    this.orderItem().tickets?.some(({ barcodeBase64, cancelled }) => barcodeBase64 && !cancelled),
  );
  /**
   * An empty short description gives way to the press review too, which ?? would not do. Without
   * event details the result is undefined.
   */
  protected readonly text = computed(() => {
    const { shortDescription, pressReview } = this.orderItem().eventItem.eventDetails ?? {};
    return shortDescription || pressReview;
  });

  constructor() {
    super();
    addIcons({ arrowForward });
  }

  protected openTickets(): void {
    // The leading slash makes this path absolute, so the tickets open at the same address wherever
    // the card is used.
    void this.navController.navigateForward(['/ticket-details', this.orderItem().id]);
  }
}
