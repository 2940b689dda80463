import { CurrencyPipe } from '@angular/common';
import type { OnInit } from '@angular/core';
import { Component, computed, input, model, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import type { CartContributionItem, ContributionOption } from '@app/core/records';
import { ContributionInputType } from '@app/core/records';
import { DOUBLE_TAP_MS } from '@app/core/streams';
import { CurrencyInputComponent } from '@app/shared/forms/currency-input/currency-input.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** Offers the amounts of a donation. What the choice leads to is up to the page. */
@Component({
  selector: 'qz-contribution-selection',
  imports: [
    CurrencyInputComponent,
    CurrencyPipe,
    IonButton,
    IonRange,
    IonSpinner,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './contribution-selection.component.html',
  styleUrl: './contribution-selection.component.css',
})
export class ContributionSelectionComponent implements OnInit {
  readonly contributionOption = input.required<ContributionOption>();
  /** What the cart holds already. */
  readonly existingContribution = input<CartContributionItem>();
  /** The customer has taken the donation out of the cart before. */
  readonly declined = input(false);
  readonly disabled = input(false);
  readonly loading = input(false);
  readonly selectedAmount = model<number | undefined>(0);
  /** Undefined while a free amount is still to be entered. */
  readonly qzAmountChanged = output<number | undefined>();

  protected readonly useCustomAmount = signal(false);
  protected readonly initialCustomAmount = signal<number | undefined>(undefined);
  protected readonly clearCustomInput = new Subject<void>();

  /** From the first to the last amount. A single one leaves nothing to slide. */
  protected readonly slider = computed(() => {
    const { inputType, amounts = [] } = this.contributionOption();
    const [min, second] = amounts.map(({ amount }) => amount);
    const max = amounts.at(-1)?.amount;
    const snaps = inputType === ContributionInputType.SliderSteps;
    const isSlider = snaps || inputType === ContributionInputType.SliderStepless;
    if (!isSlider || second === undefined) return undefined;
    return { min, max, snaps, step: snaps ? second - min : 1 };
  });
  /** Absent where the amount isn't chosen by buttons. A single one always is, so that it can be taken back. */
  protected readonly buttons = computed(() => {
    const { inputType, amounts = [], ...option } = this.contributionOption();
    const isButton = inputType === ContributionInputType.Button;
    if (!isButton && amounts.length !== 1) return undefined;
    const customAmount = isButton && option.customAmount;
    const offered = [...(option.amountsStartAtZero ? [0] : []), ...amounts.map(({ amount }) => amount)];
    return {
      amounts: offered,
      customAmount,
      isFew: offered.length + (customAmount ? 1 : 0) < 3,
      isChoice: amounts.length > 1 || customAmount,
    };
  });

  private lastTap?: { amount: number; timeStamp: number };

  ngOnInit(): void {
    this.restoreContribution();
  }

  protected isChosen(amount: number): boolean {
    return !this.useCustomAmount() && this.selectedAmount() === amount;
  }

  /**
   * Where there is no button for 0, a tap on the chosen amount takes it out of the cart. A double tap does what one tap does.
   */
  protected tapAmount(amount: number, { timeStamp }: Event): void {
    const { lastTap } = this;
    this.lastTap = { amount, timeStamp };
    if (lastTap?.amount === amount && timeStamp - lastTap.timeStamp < DOUBLE_TAP_MS) return;
    const isInCart = this.isChosen(amount) && (this.loading() || !!this.existingContribution());
    const isTakenBack = isInCart && !this.buttons()?.amounts.includes(0);
    this.updatePredefinedAmountAndEmit(isTakenBack ? 0 : amount);
  }

  protected updatePredefinedAmountAndEmit(amount: number): void {
    this.choosePredefinedAmount(amount);
    this.qzAmountChanged.emit(amount);
  }

  protected setUseCustomAmount(): void {
    // A second tap would take away the amount that has been entered, and still show it.
    if (this.useCustomAmount()) return;
    const preset = this.contributionOption().customAmountInitialValue;
    this.initialCustomAmount.set(this.existingContribution() ? undefined : preset);
    this.useCustomAmount.set(true);
    this.updateAmountAndEmit(undefined);
  }

  protected updateAmountAndEmit(amount: number | undefined): void {
    this.selectedAmount.set(amount);
    this.qzAmountChanged.emit(amount);
  }

  private restoreContribution(): void {
    const { amounts = [] } = this.contributionOption();
    const existing = this.existingContribution()?.executedSalesPriceBrutto;
    if (existing === undefined) {
      if (amounts.length === 1 && !this.declined()) this.updatePredefinedAmountAndEmit(amounts[0].amount);
    } else if (amounts.some(({ amount }) => amount === existing)) {
      this.choosePredefinedAmount(existing);
    } else {
      this.initialCustomAmount.set(existing);
      this.useCustomAmount.set(true);
      this.selectedAmount.set(existing);
    }
  }

  private choosePredefinedAmount(amount: number): void {
    this.clearCustomInput.next();
    this.useCustomAmount.set(false);
    this.selectedAmount.set(amount);
  }
}
