/*
 * Shows the shared footer with one button, which is disabled while fetching is true or
 * seatplanLoaded is false, and passes its click on as qzContinue.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { EventId, PackageId, PackageItemId, PerformanceId } from '@app/core/records';
import { FooterComponent } from '@app/shared/components/footer/footer.component';

/** The button that leads on from the choice of seats. */
@Component({
  selector: 'qz-checkout-footer',
  imports: [FooterComponent, TranslatePipe],
  template: `
    <qz-footer
      [disabled]="fetching() || !seatplanLoaded()"
      [loading]="fetching()"
      (qzClick)="qzContinue.emit()"
    >
      <span buttonLabel>{{ label() | translate }}</span>
    </qz-footer>
  `,
})
export class CheckoutFooterComponent {
  readonly packageId = input<PackageId>();
  readonly packageItemId = input<PackageItemId>();
  readonly eventId = input<EventId>();
  readonly performanceId = input<PerformanceId>();
  /**
   * True by default, so for a parent without this binding only fetching disables the button.
   */
  readonly seatplanLoaded = input(true);
  readonly fetching = input(false);
  readonly qzContinue = output();

  /**
   * A translation key for the pipe: 'button.confirm' with a packageId, otherwise
   * 'button.continue'.
   */
  protected readonly label = computed(() => (this.packageId() ? 'button.confirm' : 'button.continue'));
}
