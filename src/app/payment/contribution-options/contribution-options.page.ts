/*
 * Loads the contribution option that the route names into a store of the page's own, and hands the
 * choice on to payment. Creating the page starts the fetch, and fetchOption can repeat it with the
 * same id. On continuing, the focused element loses focus first, then the attempt is recorded, and
 * only then is the option passed to the store together with the model. The amount isn't an
 * argument of that call: the store holds it as selectedAmount.
 */
import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import type { ContributionOption } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DynamicFormsModule } from '@app/shared/forms/dynamic-forms/dynamic-forms.module';
import { validateForm } from '@app/shared/forms/validate-form';
import { ContributionSelectionComponent } from '../contribution-selection/contribution-selection.component';
import { ContributionOptionStore } from './contribution-option.store';

/** A donation on its own, or the fee of a membership: its amount is chosen here, and the payment follows. */
@Component({
  selector: 'qz-contribution-options',
  imports: [
    ContentStateComponent,
    ContributionSelectionComponent,
    DynamicFormsModule,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    IonSpinner,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './contribution-options.page.html',
  styleUrls: ['../../shared/skeleton.css', './contribution-options.page.css'],
  providers: [ContributionOptionStore],
})
export class ContributionOptionsPage {
  protected readonly store = inject(ContributionOptionStore);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Read once from the snapshot, so a later change of the parameter isn't followed. A missing
   * parameter gives Number(null), which is 0, and text that is no number gives NaN.
   */
  private readonly contributionOptionId = Number(
    inject(ActivatedRoute).snapshot.paramMap.get('contributionOptionId'),
  );

  protected readonly form = new FormGroup({});
  protected readonly model = {};

  private readonly hasTriedToContinue = signal(false);
  /**
   * False until the first attempt to continue, so nobody is warned on arrival. From then on both
   * undefined and 0 count as missing: choosing 10 turns it off, and going back to 0 turns it on
   * again.
   */
  protected readonly isAmountMissing = computed(
    () => this.hasTriedToContinue() && !this.store.selectedAmount(),
  );

  constructor() {
    this.fetchOption();
  }

  protected fetchOption(): void {
    this.store.fetchContributionOption(this.contributionOptionId);
  }

  protected continueToPayment(contributionOption: ContributionOption): void {
    // Closes the keyboard, and lets a free amount be told that has just been typed.
    (document.activeElement as HTMLElement | null)?.blur();
    this.hasTriedToContinue.set(true);
    this.giveDonation(contributionOption);
  }

  @validateForm()
  private giveDonation(contributionOption: ContributionOption): void {
    this.store.continueToPayment({ contributionOption, model: this.model });
  }
}
