import { Component, input, model, output } from '@angular/core';
import type { CartContributionItem, ContributionOption } from '@app/core/records';

/** Follows. */
@Component({ selector: 'qz-contribution-selection', template: '' })
export class ContributionSelectionComponent {
  readonly contributionOption = input.required<ContributionOption>();
  readonly existingContribution = input<CartContributionItem>();
  readonly disabled = input(false);
  readonly loading = input(false);
  readonly selectedAmount = model<number | undefined>(0);
  /** Nothing while a free amount is still to be entered. */
  readonly qzAmountChanged = output<number | undefined>();
}
