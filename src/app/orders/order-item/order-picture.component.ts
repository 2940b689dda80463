/*
 * Chooses between the event's picture and the logo, and lays the word for cancelled over either.
 * All of it derives from the order given, so the cards need to pass nothing else. The veil fills
 * the host, which is why the host is positioned.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderItem } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { isCancelled } from '../is-cancelled';

/** The event's picture on the card of a booked performance, or the app's logo. A cancelled one lies behind a veil. */
@Component({
  selector: 'qz-order-picture',
  imports: [ImageComponent, TranslatePipe],
  template: `
    @if (picture(); as picture) {
      <qz-img [src]="picture" [alt]="name()" />
    } @else {
      <img src="assets/images/logos/main.svg" width="64" height="64" [alt]="name()" />
    }
    @if (cancelled()) {
      <strong>{{ 'ticket-item.cancelled' | translate }}</strong>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      flex: none;
      place-items: center;
      height: 150px;
      background: var(--ion-color-light);
    }

    strong {
      position: absolute;
      inset: 0;
      display: grid;
      place-items: center;
      background: rgb(0 0 0 / 75%);
      color: #fff;
      font-size: 1.75rem;
    }
  `,
})
export class OrderPictureComponent {
  readonly orderItem = input.required<OrderItem>();

  private readonly event = computed(() => this.orderItem().eventItem.basicEventInfo);
  /**
   * An alt text is shown and read out as it stands, so markup in the name has to go first.
   */
  protected readonly name = computed(() => toPlainText(this.event().name));
  /**
   * Prefers the large picture. An entry with an empty source counts as missing, and if both are,
   * the template shows the logo.
   */
  protected readonly picture = computed(() => this.event().largeFull?.src || this.event().full?.src);
  protected readonly cancelled = computed(() => isCancelled(this.orderItem()));
}
