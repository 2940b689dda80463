/*
 * Draws a rating as five stars and lets the user choose one by tap or arrow key. The rate is the
 * single state that icons and chosen star are computed from. The form writes to it through
 * `writeValue`, which reports nothing back, while the user's choices go through `update`, which
 * also tells the form.
 */
import { DecimalPipe } from '@angular/common';
import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  Component,
  computed,
  forwardRef,
  input,
  model,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { star, starHalf, starOutline } from 'ionicons/icons';

const LABELS = { star: 'button.star', 'star-half': 'button.starhalf', 'star-outline': 'button.staroutline' };

/** The arrow keys lead to the next star or the one before, as in any group of radio buttons. */
const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** One to five stars: a form control, or with `readonly` a picture of a rating. */
@Component({
  selector: 'qz-rating',
  imports: [DecimalPipe, IonIcon, TranslatePipe],
  templateUrl: './rating.component.html',
  styleUrl: './rating.component.css',
  host: { '(mouseleave)': 'onMouseLeave()', '(focusout)': 'reportTouch()' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => RatingComponent), multi: true }],
})
export class RatingComponent implements ControlValueAccessor {
  /** May have a fraction; 0 is no rating. */
  readonly rate = model(0);
  /**
   * The transform lets the bare attribute count as true.
   */
  readonly readonly = input(false, { transform: booleanAttribute });
  /** The chosen star can be taken back with another tap. */
  readonly resettable = input(false, { transform: booleanAttribute });

  readonly hover = output<number>();
  /** The star that the pointer was on last. */
  readonly leave = output<number>();

  protected readonly stars = computed(() =>
    [1, 2, 3, 4, 5].map((value) => {
      const icon = starIcon(value, this.rate());
      return { value, icon, label: LABELS[icon] };
    }),
  );
  /**
   * A fraction belongs to the star it partly fills: 3.5 gives 4, and 0 gives no star at all.
   */
  protected readonly chosen = computed(() => Math.ceil(this.rate()));
  protected readonly isDisabled = signal(false);
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');
  /**
   * Stays 0 while the stars are read-only or disabled, so `leave` then emits 0, although `hover`
   * still emits the star.
   */
  private hovered = 0;

  private reportValue: (value: number) => void = () => undefined;
  protected reportTouch: () => void = () => undefined;

  constructor() {
    addIcons({ star, starHalf, starOutline });
  }

  /**
   * A form may hold null, for example after a reset, which is shown as no rating.
   */
  writeValue(value: number | null): void {
    this.rate.set(value ?? 0);
  }

  registerOnChange(reportValue: (value: number) => void): void {
    this.reportValue = reportValue;
  }

  registerOnTouched(reportTouch: () => void): void {
    this.reportTouch = reportTouch;
  }

  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  /**
   * With a rate of 3.5, a tap on the fourth star is no repetition, since 4 is not 3.5: it sets 4
   * even when resettable.
   */
  protected onClick(value: number): void {
    this.update(this.resettable() && value === this.rate() ? 0 : value);
  }

  protected onKeydown(event: KeyboardEvent, value: number): void {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    // Adding 5 keeps the remainder from going negative: from star 1 a step back gives (0 - 1 + 5)
    // % 5 = 4, the index of star 5. From star 5 a step on gives 10 % 5 = 0, the index of star 1.
    const index = (value - 1 + step + 5) % 5;
    this.buttons()[index].nativeElement.focus();
    this.update(index + 1);
  }

  protected onMouseEnter(value: number): void {
    if (!this.readonly() && !this.isDisabled()) this.hovered = value;
    this.hover.emit(value);
  }

  protected onMouseLeave(): void {
    this.leave.emit(this.hovered);
    this.hovered = 0;
  }

  private update(value: number): void {
    this.rate.set(value);
    this.reportValue(value);
    this.reportTouch();
  }
}

/**
 * For a rate of 3.2, star 3 is full, star 4 lacks 0.8 and is a half, and star 5 is an outline, as
 * 3.2 is not above 4.
 */
function starIcon(value: number, rate: number): keyof typeof LABELS {
  if (rate <= value - 1) return 'star-outline';
  return value - rate >= 0.5 ? 'star-half' : 'star';
}
