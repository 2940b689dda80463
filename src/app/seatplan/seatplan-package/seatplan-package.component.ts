/*
 * Draws the plan for one place in a package, with a loading sign until the store's plan is that of
 * the same performance. The ids come in as inputs and replace the signals that the base page fills
 * from the route. The base page turns them into store actions, and selectors bring the drawing,
 * its tiers and the reserved seats back to the template. Choosing the best seats and closing the
 * plan are left to the parent, which hears of both through outputs.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';
import type {
  EventId,
  EventItem,
  PackageId,
  PackageItemId,
  PackageReservation,
  PerformanceId,
} from '@app/core/records';
import { SeatplanType } from '@app/core/records';
import { PackageReservationActions } from '@app/store/package-reservation/package-reservation.actions';
import { PackageReservationSelectors } from '@app/store/package-reservation/package-reservation.selectors';
import { SeatplanSelectors } from '@app/store/seatplan/seatplan.selectors';
import { LoadingComponent } from '../loading/loading.component';
import { SeatplanControlComponent } from '../seatplan-control/seatplan-control.component';
import { SeatplanLevelSelectComponent } from '../seatplan-level-select/seatplan-level-select.component';
import { SeatplanPageBase } from '../seatplan-page-base';
import { SeatplanPromotionOverlayComponent } from '../seatplan-promotion-overlay/seatplan-promotion-overlay.component';
import { SeatplanSvgComponent } from '../seatplan-svg/seatplan-svg.component';

/** The seat plan of one performance of a package. */
@Component({
  selector: 'qz-seatplan-package',
  imports: [
    IonButton,
    LoadingComponent,
    SeatplanControlComponent,
    SeatplanLevelSelectComponent,
    SeatplanPromotionOverlayComponent,
    SeatplanSvgComponent,
    TranslatePipe,
  ],
  template: `
    @if (drawing(); as svg) {
      <div class="map">
        <div class="controls">
          <div class="choices">
            <ion-button class="best-seat floating" fill="clear" (click)="qzChooseBestSeats.emit()">
              {{ 'seatplan.best-seat' | translate }}
            </ion-button>
            @if (levels().size) {
              <qz-seatplan-level-select
                [levels]="levels()"
                [selectedLevel]="selectedLevel()"
                (qzSelectLevel)="selectLevel($event)"
              />
            }
            <qz-seatplan-promotion-overlay
              [currentPerformanceId]="performanceId()"
              [packageId]="packageId()"
              [showDiscounts]="false"
              [showQuotas]="seatPlanType() === SIMPLE"
            />
          </div>
          <qz-seatplan-control (qzZoomIn)="zoomIn()" (qzZoomOut)="zoomOut()" />
        </div>
        <div class="plan">
          <qz-seatplan-svg
            [svg]="svg"
            [levelId]="selectedLevel()?.id"
            [seatReservations]="seatReservations()"
            (svgInitialized)="setupSVGAndDrawSeats()"
          />
        </div>
      </div>
    } @else {
      <qz-loading />
    }
  `,
  styleUrl: '../plan-layout.css',
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow: hidden;
    }

    qz-seatplan-promotion-overlay {
      grid-auto-rows: max-content;
    }

    /* In such a window the modal is no longer as wide as that, and the plan needs all of its width. */
    @media (min-width: 768px) and (min-height: 600px) {
      .map {
        flex-direction: column;
        gap: 8px;
      }

      .controls {
        width: auto;
        border: 0;
        background: none;
        pointer-events: none;
      }
    }
  `,
})
export class SeatplanPackageComponent extends SeatplanPageBase {
  readonly packageReservation = input<PackageReservation>();
  /**
   * The base page takes a truthy id as the sign of a package: it then asks for the plan with
   * NO_QUOTA and leaves the quota for single tickets alone.
   */
  override readonly packageId = input.required<PackageId>();
  override readonly packageItemId = input.required<PackageItemId>();
  override readonly eventId = input.required<EventId>();
  /**
   * Decides whether the store's plan is drawn, and whether a cancelling is meant for this page.
   * The base constructor runs before this field holds the input, so code there may read it only in
   * callbacks that run later.
   */
  override readonly performanceId = input.required<PerformanceId>();
  /**
   * When left out, openSeatplan falls back to the event's maxTicketsPerOrder, or to the general
   * maximum if that is missing or 0. A 0 given here is kept as the limit.
   */
  override readonly maxTicketsInCart = input<number>();
  /**
   * May arrive after the first rendering. The base page follows only its id: a new id asks for the
   * plan again, a new object with the same id doesn't.
   */
  override readonly eventItem = input<EventItem>();
  readonly qzChooseBestSeats = output();
  readonly qzDismiss = output();

  /**
   * Templates reach only members of the class, so the enum value needs a field.
   */
  protected readonly SIMPLE = SeatplanType.SIMPLE;
  /**
   * Belongs to whichever plan the store holds. The template reads it only beside a drawing, when
   * that plan is known to be this performance's.
   */
  protected readonly seatPlanType = this.store.selectSignal(SeatplanSelectors.selectSeatPlanType);
  /**
   * The ids are read inside the function, since required inputs have no value yet while the fields
   * are set up.
   */
  protected readonly seatReservations = this.select(() =>
    PackageReservationSelectors.selectSeatReservations(this.packageId(), this.packageItemId()),
  );

  /** Clears the earlier choice: tickets that were chosen by category have no seat on the plan. */
  override ngOnInit(): void {
    const [packageId, packageItemId] = [this.packageId(), this.packageItemId()];
    this.store.dispatch(PackageReservationActions.clear({ packageId, packageItemId }));
    // Without this call neither enableEffects nor the highlights would be dispatched. Its quota
    // step is skipped because of the packageId.
    super.ngOnInit();
  }

  /**
   * Runs when cancelSeatplan arrives, for example after a failed load that leaves no seats to
   * choose from. It only tells the parent: closeSeatplanPage follows from ngOnDestroy, once the
   * parent has removed this component.
   */
  protected override cancelInitSeatplan(): void {
    this.qzDismiss.emit();
  }
}
