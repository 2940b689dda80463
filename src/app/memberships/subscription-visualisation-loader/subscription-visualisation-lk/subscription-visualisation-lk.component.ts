/*
 * Presents one member's card from two inputs that the loader fills once, straight after creating
 * it.
 */
import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { User, UserSubscription } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** The membership card of the edition lk. */
@Component({
  selector: 'qz-subscription-visualisation-lk',
  imports: [DateDisplayComponent, ImageComponent, SafeHtmlPipe, TranslatePipe],
  templateUrl: './subscription-visualisation-lk.component.html',
  styleUrl: './subscription-visualisation-lk.component.css',
})
export class SubscriptionVisualisationLkComponent {
  /**
   * A required input has no value until the creator sets it, and Angular throws when it is read
   * earlier, so both have to be set before the first change detection.
   */
  readonly user = input.required<User>();
  readonly subscription = input.required<UserSubscription>();
}
