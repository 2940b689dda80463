/*
 * Offers to edit or remove a ticket and closes the popover with the choice. Nothing is changed
 * here: the choice travels as the popover's dismissal data, and whoever opened it has to act on
 * it. During payment the removal entry disappears, so a ticket that can't be edited either leaves
 * the list empty.
 */
import { Component, inject, input } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircleOutline, createOutline } from 'ionicons/icons';
import { PopoverController } from '@app/core/overlays/popover-controller';

/** What the menu closes with, unless the user turns away. */
export interface TicketChange {
  /**
   * Each entry sets only its own key, so one being present is the whole answer.
   */
  edit?: true;
  remove?: true;
}

/** What can be done with a ticket in the cart. */
@Component({
  selector: 'qz-cart-config-element-popover',
  imports: [IonItem, IonLabel, IonList, TranslatePipe],
  template: `
    <ion-list>
      @if (canBeEdited()) {
        <ion-item
          button
          detail
          detailIcon="create-outline"
          [lines]="fromPayment() ? 'none' : undefined"
          (click)="edit()"
        >
          <ion-label>{{ 'button.edit' | translate }}</ion-label>
        </ion-item>
      }
      @if (!fromPayment()) {
        <ion-item button detail detailIcon="close-circle-outline" lines="none" (click)="remove()">
          <ion-label>{{ 'button.remove' | translate }}</ion-label>
        </ion-item>
      }
    </ion-list>
  `,
})
export class CartConfigElementPopoverComponent {
  private readonly popoverController = inject(PopoverController);

  readonly canBeEdited = input(false);
  /** A ticket that is about to be paid can't be removed. */
  readonly fromPayment = input(false);

  constructor() {
    // Registered under camel-case names, which Ionicons also makes available as
    // `close-circle-outline` and `create-outline`, the names the template uses.
    addIcons({ closeCircleOutline, createOutline });
  }

  protected edit(): void {
    this.close({ edit: true });
  }

  protected remove(): void {
    this.close({ remove: true });
  }

  /**
   * Both entries end here, so the data always has the shape the opener expects. The promise is
   * ignored because nothing follows the closing.
   */
  private close(change: TicketChange): void {
    void this.popoverController.dismiss(change);
  }
}
