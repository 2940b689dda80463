import type { ElementRef } from '@angular/core';
import {
  Component,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { List } from 'immutable';
import type { SeatplanLevel, SeatReservation } from '@app/core/records';
import { InnerHtmlObserverDirective } from '@app/shared/directives/inner-html-observer.directive';
import { SeatplanActions } from '@app/store/seatplan/seatplan.actions';
import { changedMarks } from './changed-marks';
import { cleanSvg } from './clean-svg';

const FADE_OUT_MS = 200;

/** The drawing of a house, in which the seats are drawn. */
@Component({
  selector: 'qz-seatplan-svg',
  imports: [InnerHtmlObserverDirective, TranslatePipe],
  template: `
    <div
      #container
      id="seatplanSvgContainer"
      role="img"
      [attr.aria-label]="'seatplan.label' | translate"
      [class.shown]="showSVG()"
      qzInnerHtmlObserver
      (innerHtmlRendered)="prepare()"
    ></div>
  `,
  styleUrl: './seatplan-svg.component.css',
  // What is drawn into the plan has to be reached, too.
  encapsulation: ViewEncapsulation.None,
})
export class SeatplanSvgComponent {
  private readonly store = inject(Store);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  readonly svg = input<string>();
  /** Levels of a house may share a drawing, but not the seats in it. */
  readonly levelId = input<SeatplanLevel['id']>();
  readonly seatReservations = input<List<SeatReservation>>();
  /** The drawing is there, and waits for its seats. */
  readonly svgInitialized = output();

  protected readonly showSVG = signal(false);
  private drawing?: Element;
  private initialized = false;

  constructor() {
    inject(Actions)
      .pipe(ofType(SeatplanActions.setupSVGSuccess), takeUntilDestroyed())
      .subscribe(() => this.showSVG.set(this.initialized));

    effect((onCleanup) => {
      const svg = this.svg() ?? '';
      this.levelId();
      const container = this.container().nativeElement;
      this.initialized = false;
      this.showSVG.set(false);
      const show = () => container.replaceChildren(cleanSvg(svg));
      if (!container.hasChildNodes()) return show();
      const fadeOut = setTimeout(show, FADE_OUT_MS);
      onCleanup(() => clearTimeout(fadeOut));
    });

    let previous = List<SeatReservation>();
    effect(() => {
      const current = this.seatReservations() ?? List();
      // The marks of a new drawing are restored once it has its seats.
      if (this.initialized) untracked(() => this.updateMarks(previous, current));
      previous = current;
    });
  }

  protected prepare(): void {
    const drawing = this.container().nativeElement.firstElementChild;
    // Markers have come to lie above the same drawing.
    if (!drawing || drawing === this.drawing) return;
    this.drawing = drawing;
    this.initialized = true;
    this.svgInitialized.emit();
  }

  private updateMarks(previous: List<SeatReservation>, current: List<SeatReservation>): void {
    const { lost, gained } = changedMarks(previous, current);
    for (const { externalId, gapSeat = false } of lost) {
      this.store.dispatch(SeatplanActions.unmarkOnSeatplan({ seat: { id: externalId }, gapSeat }));
    }
    if (gained.length) this.store.dispatch(SeatplanActions.markOnSeatplan({ seatReservations: gained }));
  }
}
