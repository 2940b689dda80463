/*
 * Draws an order as a picture card and opens its tickets on a tap. The order, its date and whether
 * it is cancelled come from OrderItemBase as signals, so the card follows a changed input by
 * itself. This class adds just the navigation and the icon its template needs.
 */
import { Component } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { LotteryDateHeaderComponent } from '@app/lottery/lottery-date-header/lottery-date-header.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { CardModeDirective } from '@app/shared/directives/card-mode.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { OrderItemBase } from '../order-item/order-item-base';
import { OrderPictureComponent } from '../order-item/order-picture.component';

/** The card of a booked performance as a picture over its date. It leads to the tickets in the same tab. */
@Component({
  selector: 'qz-order-item-glimmer',
  imports: [
    CardModeDirective,
    DateDisplayComponent,
    IonCard,
    IonIcon,
    LotteryDateHeaderComponent,
    OrderPictureComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './order-item-glimmer.component.html',
  styleUrls: [
    '../../shared/card-button.css',
    '../order-item/order-card.css',
    './order-item-glimmer.component.css',
  ],
})
export class OrderItemGlimmerComponent extends OrderItemBase {
  private readonly openInTab = injectOpenInTab();

  constructor() {
    super();
    // Registers the drawing with Ionicons, so that an icon can be shown by the name
    // chevron-forward without loading a file.
    addIcons({ chevronForward });
  }

  protected openTickets(): void {
    const orderItem = this.orderItem();
    // The path has no leading slash, unlike that of OrderItemComponent, and leaves the place to
    // openInTab. The whole order travels along as navigation state, beside the id in the path.
    this.openInTab(['ticket-details', orderItem.id], { state: { orderItem } });
  }
}
