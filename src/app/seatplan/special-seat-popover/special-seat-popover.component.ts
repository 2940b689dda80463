import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { PerformanceId, SeatId } from '@app/core/records';
import { SpecialSeatType } from '@app/core/records';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';
import { injectSelect } from '@app/store/inject-select';
import { PricesSelectors } from '@app/store/prices/prices.selectors';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { SeatReservationLabelsComponent } from '../seat-reservation-labels/seat-reservation-labels.component';

/** What the popover closes with, unless the user turns away. */
export interface SpecialSeatAnswer {
  acceptSpecialSeatType?: boolean;
  selectSpecialSeatType?: SpecialSeatType;
}

/** Has the user confirm what is special about a seat, or say how they will use it. */
@Component({
  selector: 'qz-special-seat-popover',
  imports: [
    CurrencyPipe,
    FormsModule,
    IonButton,
    IonCheckbox,
    IonRadio,
    IonRadioGroup,
    SeatReservationLabelsComponent,
    TranslatePipe,
    WithFeePipe,
  ],
  templateUrl: './special-seat-popover.component.html',
  styleUrl: './special-seat-popover.component.css',
})
export class SpecialSeatPopoverComponent {
  private readonly select = injectSelect();
  private readonly popoverController = inject(PopoverController);

  readonly seatId = input.required<SeatId>();
  readonly performanceId = input.required<PerformanceId>();
  readonly specialSeatType = input.required<SpecialSeatType>();
  readonly acceptSpecialSeatType = model(false);
  readonly selectSpecialSeatType = model<SpecialSeatType>(SpecialSeatType.Wheelchair);

  protected readonly seat = this.select(() => SeatplanSelectors.selectSeat(this.seatId()));
  protected readonly ticketPrice = this.select(() =>
    PricesSelectors.selectTicketPriceBySeatId(this.performanceId(), this.seatId()),
  );
  /** There is something to say about the seat, and to agree to. */
  protected readonly isKnown = computed(() =>
    Object.values(SpecialSeatType).includes(this.specialSeatType()),
  );
  protected readonly hasChoice = computed(
    () => this.specialSeatType() === SpecialSeatType.WheelchairOrCompanion,
  );
  protected readonly acknowledgement = computed(
    () => `seatplan.seat-popover.acknowledgement.${this.specialSeatType()}`,
  );
  protected readonly radioMode = inject(SALESCHANNEL_CONFIG)().APP_CONFIG.mode?.radioMode;
  protected readonly SpecialSeatType = SpecialSeatType;

  protected async selectSeat(): Promise<void> {
    const answer: SpecialSeatAnswer = this.hasChoice()
      ? { selectSpecialSeatType: this.selectSpecialSeatType() }
      : { acceptSpecialSeatType: true };
    await this.popoverController.dismiss(answer);
  }
}
