/*
 * Offers the quotas of a performance in a modal and hands the result back through the modal's
 * dismissal. A tap on a quota, the close button and the device's back button all end in choose, so
 * whoever opened the sheet has one shape of data to read. The back button is taken over when the
 * sheet enters and given back when it leaves.
 */
import { Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Platform } from '@ionic/angular/platform';
import { TranslatePipe } from '@ngx-translate/core';
import type { Subscription } from 'rxjs';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { Quota, QuotaId, QuotaSeatState, SeatState } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { QuotaSeatStatePipe } from '@app/shared/pipes/quota-seat-state.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { quotaWithoutChoice } from '../quota-eligibility';

/** Higher than that of the page below. */
const BACK_BUTTON_PRIORITY = 8;

/** The sheet that offers the quotas of a performance. Closing it means regular seats, as long as there are any. */
@Component({
  selector: 'qz-quota-selection',
  imports: [
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    QuotaSeatStatePipe,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './quota-selection.component.html',
  styleUrl: './quota-selection.component.css',
})
export class QuotaSelectionComponent {
  private readonly modalController = inject(ModalController);
  private readonly platform = inject(Platform);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly nonQuotaSeatState = input<SeatState>();
  readonly quotaSeatStates = input<readonly QuotaSeatState[]>([]);
  readonly availableQuotas = input<readonly Quota[]>([]);

  /**
   * Kept so that the handler can be removed; it would otherwise go on closing after the sheet has
   * gone.
   */
  private backButton?: Subscription;

  constructor() {
    // Covers a sheet that is destroyed without the leave hook having run. Where it did run,
    // unsubscribing a second time does nothing.
    inject(DestroyRef).onDestroy(() => this.ionViewWillLeave());
  }

  /**
   * Ionic calls this hook and the next one by name, so renaming them would silently cut off the
   * back button.
   */
  ionViewWillEnter(): void {
    this.backButton = this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.close(),
    );
  }

  ionViewWillLeave(): void {
    this.backButton?.unsubscribe();
  }

  /**
   * Gives null where the regular seats are FULL, and -1 otherwise, also while their state is
   * undefined.
   */
  protected close(): void {
    this.choose(quotaWithoutChoice(this.nonQuotaSeatState()));
  }

  /**
   * Null says that nothing was chosen and nothing is left to fall back on, which is different from
   * -1 for regular seats.
   */
  protected choose(quotaId: QuotaId | null): void {
    void this.modalController.dismiss({ quotaId });
  }
}
