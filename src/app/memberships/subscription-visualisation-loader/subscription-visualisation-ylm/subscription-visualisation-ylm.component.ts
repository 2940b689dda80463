/*
 * Gets its data through two required inputs, which the loader sets in the same step as it creates
 * the card, before change detection can read them.
 */
import { Component, input } from '@angular/core';
import type { User, UserSubscription } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** The membership card of the edition ylm. */
@Component({
  selector: 'qz-subscription-visualisation-ylm',
  imports: [SafeHtmlPipe],
  templateUrl: './subscription-visualisation-ylm.component.html',
  styleUrl: './subscription-visualisation-ylm.component.css',
})
export class SubscriptionVisualisationYlmComponent {
  readonly user = input.required<User>();
  readonly subscription = input.required<UserSubscription>();
}
