/*
 * Picks the card function for the sales channel once, at construction, then imports and creates
 * the card once, on init. The signal shows starts as 'loading' if there is a function and as
 * 'name' if not; it moves on to 'card' after creation or to 'name' after a failed import. The card
 * goes into the view container of the directive in the template.
 */
import type { OnInit } from '@angular/core';
import { Component, DestroyRef, inject, input, signal, viewChild } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { TranslatePipe } from '@ngx-translate/core';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { User, UserSubscription } from '@app/core/records';
import { DynamicComponentDirective } from '@app/shared/directives/dynamic-component.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { MEMBERSHIP_CARDS } from './membership-cards';

/** Shows that somebody is a member: on the edition's membership card, or by the membership's name alone. */
@Component({
  selector: 'qz-subscription-visualisation-loader',
  imports: [DynamicComponentDirective, IonItem, IonLabel, SafeHtmlPipe, TranslatePipe],
  templateUrl: './subscription-visualisation-loader.component.html',
  styleUrls: ['../../shared/skeleton.css', './subscription-visualisation-loader.component.css'],
})
export class SubscriptionVisualisationLoaderComponent implements OnInit {
  readonly user = input.required<User>();
  readonly subscription = input.required<UserSubscription>();

  private readonly loadCard = MEMBERSHIP_CARDS[inject(SALESCHANNEL_CONFIG)().SALESCHANNEL];
  private readonly destroyRef = inject(DestroyRef);
  private readonly dynamicComponent = viewChild(DynamicComponentDirective);
  protected readonly shows = signal<'loading' | 'card' | 'name'>(this.loadCard ? 'loading' : 'name');

  ngOnInit(): void {
    void this.loadComponent();
  }

  /** The card keeps what it was created with. */
  private async loadComponent(): Promise<void> {
    // No function and a failed import both end as undefined here, so one branch below serves both.
    const card = await this.loadCard?.().catch(() => undefined);
    const host = this.dynamicComponent()?.viewContainerRef;
    // The component can be destroyed while the import is pending. Without a host, shows keeps its
    // value, even after a failed import.
    if (this.destroyRef.destroyed || !host) return;
    if (!card) {
      this.shows.set('name');
      return;
    }
    host.clear();
    const created = host.createComponent(card);
    // Read after the import, so the card gets the inputs as they stand now, not as they were on
    // init.
    created.setInput('user', this.user());
    created.setInput('subscription', this.subscription());
    this.shows.set('card');
  }
}
