/*
 * Lets somebody count the people in their party who need a special seat, add a comment, and save
 * or remove that request. The taps and the comment change a draft that the caller owns, while the
 * cart in the store sets the limit. Only `keep` writes to the store, and it closes the dialogue
 * afterwards, so closing it in another way leaves the saved request alone.
 */
import type { WritableSignal } from '@angular/core';
import { Component, computed, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { AccessibilityRequest, PerformanceId } from '@app/core/records';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { FormInputComponent } from '@app/shared/forms/form-input/form-input.component';
import { injectSelect } from '@app/store/inject-select';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PreOrdersActions } from '@app/store/pre-orders/pre-orders.actions';
import { PreOrdersSelectors } from '@app/store/pre-orders/pre-orders.selectors';
import { TicketStepperComponent } from '../ticket-stepper/ticket-stepper.component';
import type { AccessibilityDraft } from './accessibility-draft';
import { countPeople } from './accessibility-draft';

/** Asks what a party needs to come, and puts that into the lottery's cart. */
@Component({
  selector: 'qz-accessibility-request',
  imports: [
    FormInputComponent,
    FormsModule,
    IonButton,
    TicketStepperComponent,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './accessibility-request.component.html',
  styleUrl: './accessibility-request.component.css',
})
export class AccessibilityRequestComponent {
  private readonly store = inject(Store);
  private readonly select = injectSelect();

  readonly performanceId = input.required<PerformanceId>();
  /**
   * Belongs to the caller. Its signals are written to directly, so what was entered survives this
   * component.
   */
  readonly draft = input.required<AccessibilityDraft>();

  /**
   * May be undefined, in which case there are no tickets to count and nobody can be added.
   */
  private readonly cart = this.select(() => PreOrdersSelectors.getLotteryCart(this.performanceId()));
  /** Set by the first tap: the second of a double one would save the request, and say so, once more. */
  private isKept = false;
  protected readonly hasRequest = computed(() => !!this.cart()?.accessibilityRequest);
  /**
   * Hands out the signals themselves and not their numbers, because `change` has to write to the
   * one that was tapped.
   */
  protected readonly counters = computed(() => [
    { text: 'people-remain-in-seat', count: this.draft().numberOfWheelchairSeats },
    { text: 'people-transfer', count: this.draft().numberOfADANonWheelchairSeats },
  ]);
  /** Whether there are more tickets than people who are counted here. */
  protected readonly canAdd = computed(
    () => countPeople(this.draft().toRequest()) < (this.cart()?.items.length ?? 0),
  );

  /** Quick taps arrive before the buttons are disabled. */
  protected change(count: WritableSignal<number>, by: 1 | -1): void {
    // Adding looks at both counters together, taking away only at its own. With two tickets and
    // one person in each counter, 2 < 2 is false and a third is refused, while either counter may
    // still go down to 0.
    if (by > 0 ? this.canAdd() : count() > 0) count.update((number) => number + by);
  }

  protected save(): void {
    // An empty draft gives undefined here, so saving it does the same as `remove`.
    this.keep(this.draft().toRequest());
  }

  protected remove(): void {
    this.keep();
  }

  protected close(): void {
    this.store.dispatch(ModalActions.dismiss());
  }

  /**
   * Without an argument it removes the saved request.
   */
  private keep(accessibilityRequest?: AccessibilityRequest): void {
    if (this.isKept) return;
    // Never set back, so an instance can save or remove once at most.
    this.isKept = true;
    // With nothing entered and nothing saved there is nothing to change, so no message appears and
    // the dialogue just closes.
    if (accessibilityRequest || this.hasRequest()) {
      const performanceId = this.performanceId();
      const message = accessibilityRequest ? 'request-saved' : 'request-removed';
      this.store.dispatch(PreOrdersActions.addAccessibilityRequest({ performanceId, accessibilityRequest }));
      this.store.dispatch(showToast(`lottery-select-tickets.accessibility.${message}`, { duration: 4000 }));
    }
    this.close();
  }
}
