import { CurrencyPipe } from '@angular/common';
import type { ElementRef, OnInit } from '@angular/core';
import { Component, computed, DestroyRef, inject, input, output, signal, viewChild } from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { debounce, merge, Subject, timer } from 'rxjs';
import { filterNotNull } from '@app/core/streams';

const MAX_DIGITS = 12;
const REPORT_DELAY_MS = 500;

/**
 * A free amount, typed digit by digit as on a cash register. The amount is plain text; the input field beside it stays
 * empty and only brings up the keyboard.
 */
@Component({
  selector: 'qz-currency-number-input',
  imports: [CurrencyPipe, TranslatePipe],
  providers: [CurrencyPipe],
  templateUrl: './currency-input.component.html',
  styleUrl: './currency-input.component.css',
  host: { '[class.active]': 'active()' },
})
export class CurrencyInputComponent implements OnInit {
  private readonly currencyPipe = inject(CurrencyPipe);
  private readonly destroyRef = inject(DestroyRef);

  readonly precision = input(0);
  readonly placeholder = input('');
  readonly currency = input.required<string>();
  readonly clearInputEvent = input.required<Observable<unknown>>();
  readonly initialAmount = input<number>();
  readonly minAmount = input<number>();
  readonly maxAmount = input<number>();

  private readonly amountString = signal('');
  protected readonly amount = computed(() => (this.amountString() ? Number(this.amountString()) : undefined));
  protected readonly active = signal(false);
  protected readonly formattedAmount = computed(() =>
    this.active() || (this.initialAmount() ?? -1) >= 0
      ? this.currencyPipe.transform(
          (this.amount() ?? 0) / 10 ** this.precision(),
          this.currency(),
          'symbol',
          '1.0-0',
        )
      : this.placeholder(),
  );
  protected readonly isBelowMinimum = computed(() => (this.amount() ?? Infinity) < (this.minAmount() ?? 0));
  /** The latest digit would have led beyond the maximum. */
  private readonly isDigitRefused = signal(false);
  protected readonly isAboveMaximum = computed(() => this.isDigitRefused() || this.isTooMuch(this.amount()));

  private readonly isLeft$ = new Subject<void>();
  readonly qzAmountChanged = outputFromObservable(
    toObservable(this.amount).pipe(
      debounce(() => merge(timer(REPORT_DELAY_MS), this.isLeft$)),
      filterNotNull(),
    ),
  );
  readonly focused = output();

  private readonly keyboardInput = viewChild.required<ElementRef<HTMLInputElement>>('keyboardInput');

  ngOnInit(): void {
    const initialAmount = this.initialAmount() ?? 0;
    if (initialAmount > 0) this.amountString.set(`${initialAmount}`);

    this.clearInputEvent()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.clear());
  }

  protected open(): void {
    this.active.set(true);
    this.focused.emit();
  }

  /** Reports the amount at once: a quick tap on the page's button sends what is to be seen. */
  protected leave(): void {
    if (this.active()) this.isLeft$.next();
  }

  /** Phone keyboards often report what they insert or delete, but no keys. */
  protected readInput(event: Event): void {
    const { data, inputType } = event as InputEvent;
    (event.target as HTMLInputElement).value = '';
    if (data) {
      this.appendDigit(data);
    } else if (inputType === 'deleteContentBackward') {
      this.removeDigit();
    }
  }

  /** Removing the last digit leaves a 0, which is reported: the page must not go on with what has been deleted. */
  protected removeDigit(): void {
    this.isDigitRefused.set(false);
    this.amountString.update((digits) => digits && (digits.slice(0, -1) || '0'));
  }

  private appendDigit(text: string): void {
    const digits = this.amountString() + text;
    if (!/^\d$/.test(text) || digits.length > MAX_DIGITS) return;
    this.isDigitRefused.set(this.isTooMuch(Number(digits)));
    if (!this.isDigitRefused()) this.amountString.set(digits);
  }

  private isTooMuch(amount = 0): boolean {
    return amount > (this.maxAmount() || Infinity);
  }

  private clear(): void {
    this.amountString.set('');
    this.isDigitRefused.set(false);
    this.active.set(false);
    this.keyboardInput().nativeElement.blur();
  }
}
