/*
 * Takes the member and the membership through two required inputs, which the loader sets by name
 * with setInput; a renamed input would break that call at run time, with no type error to warn of
 * it.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { User, UserSubscription } from '@app/core/records';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** The membership card of the edition kwr. */
@Component({
  selector: 'qz-subscription-visualisation-kwr',
  imports: [SafeHtmlPipe, TranslatePipe],
  templateUrl: './subscription-visualisation-kwr.component.html',
  styleUrl: './subscription-visualisation-kwr.component.css',
})
export class SubscriptionVisualisationKwrComponent {
  readonly user = input.required<User>();
  readonly subscription = input.required<UserSubscription>();
}
