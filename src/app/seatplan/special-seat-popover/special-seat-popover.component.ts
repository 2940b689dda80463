import { CurrencyPipe } from '@angular/common';
import type { OnInit } from '@angular/core';
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { PopoverController } from '@app/core/overlays/popover-controller';
import type { PerformanceId, SeatId, SeatReservation } from '@app/core/records';
import { SpecialSeatType } from '@app/core/records';
import { WithFeePipe } from '@app/shared/pipes/with-fee.pipe';
import { injectSelect } from '@app/store/inject-select';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { CartProvider } from '../cart.provider';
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
export class SpecialSeatPopoverComponent implements OnInit {
  private readonly select = injectSelect();
  private readonly popoverController = inject(PopoverController);
  private readonly cartProvider = inject(CartProvider);

  readonly seatId = input.required<SeatId>();
  readonly performanceId = input.required<PerformanceId>();
  readonly specialSeatType = input.required<SpecialSeatType>();
  readonly acceptSpecialSeatType = model(false);
  readonly selectSpecialSeatType = model<SpecialSeatType>(SpecialSeatType.Wheelchair);

  protected readonly seat = this.select(() => SeatplanSelectors.selectSeat(this.seatId()));
  /**
   * What the button adds, at the price that was chosen for all seats. It is no `computed`, as asking for it also fetches
   * prices that are missing.
   */
  protected readonly offer = signal<SeatReservation | undefined>(undefined);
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

  ngOnInit(): void {
    this.offer.set(this.cartProvider.offerSeat(this.performanceId(), this.seatId()));
  }

  protected async selectSeat(): Promise<void> {
    const answer: SpecialSeatAnswer = this.hasChoice()
      ? { selectSpecialSeatType: this.selectSpecialSeatType() }
      : { acceptSpecialSeatType: true };
    await this.popoverController.dismiss(answer);
  }
}
