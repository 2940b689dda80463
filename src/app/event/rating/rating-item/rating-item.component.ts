/*
 * Prepares one rating for display and hands the wish to edit, remove or report it to the parent
 * through outputs, without carrying it out. What is offered can depend on the signed-in user's id
 * and on the sales channel's support desk settings.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Rating } from '@app/core/records';
import { ZendeskSupportFormType } from '@app/core/records';
import { CapitalizePipe } from '@app/shared/pipes/capitalize.pipe';
import { DateDisplayPipe } from '@app/shared/pipes/date-display.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { RatingComponent } from '../../rating-stars/rating.component';

/** A rating with what the signed-in user may do about it. */
@Component({
  selector: 'qz-rating-item',
  imports: [CapitalizePipe, DateDisplayPipe, IonButton, RatingComponent, TranslatePipe],
  templateUrl: './rating-item.component.html',
  styleUrl: './rating-item.component.css',
  host: { role: 'listitem' },
})
export class RatingItemComponent {
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  readonly rating = input.required<Rating>();
  readonly qzEdit = output<Rating>();
  readonly qzRemove = output<Rating['id']>();
  /**
   * Passes the whole rating, where removing needs just the id.
   */
  readonly qzReport = output<Rating>();

  protected readonly userId = inject(Store).selectSignal(AuthSelectors.selectUserId);
  /**
   * Needs both a subdomain and the report form in the settings. Without a `ZENDESK` entry the
   * empty object leaves both undefined, and the result is false.
   */
  protected readonly canReport = computed(() => {
    const { forms, SUBDOMAIN } = this.saleschannelConfig().ZENDESK ?? {};
    return !!SUBDOMAIN && !!forms?.includes(ZendeskSupportFormType.ReportRating);
  });
}
