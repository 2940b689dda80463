/*
 * Lists memberships to choose from and sends the visitor on to the one that is tapped. Everything
 * shown comes from the navigation state, read once on creation, so nothing is loaded here and
 * without that state the list is empty. A choice leads either to the sign-up or to the event the
 * membership is bought through, along with the number of pages to go back afterwards.
 */
import { Location } from '@angular/common';
import { Component, ElementRef, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@ngx-translate/core';
import type {
  SubscriptionOption,
  SubscriptionOptionsState,
  SubscriptionSignUpState,
} from '@app/core/records';
import { SpecialSubscription, SubscriptionSignUpType } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { DateDisplayPipe } from '@app/shared/pipes/date-display.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { pagesToLeave } from '../way-back';

/** The memberships any one of which gives access to an event, or earlier access. */
@Component({
  selector: 'qz-subscription-options',
  imports: [
    ContentStateComponent,
    DateDisplayPipe,
    DynamicHeaderDirective,
    IonButton,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './subscription-options.page.html',
  styleUrl: './subscription-options.page.css',
})
export class SubscriptionOptionsPage {
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Missing where somebody comes by the page's address. */
  private readonly state = (inject(Location).getState() ?? {}) as Partial<SubscriptionOptionsState>;
  protected readonly subscriptionOptions = this.state.subscriptionOptions ?? [];
  protected readonly specialPresales = this.state.specialPresales;
  /**
   * Prefix for the translation keys, chosen by the kind of options. Without a kind it falls back
   * to required memberships, so the keys stay complete when the state is missing.
   */
  protected readonly texts = `subscription.signup.options.${
    this.state.specialType ?? SpecialSubscription.RequiredSubscription
  }`;
  /**
   * True from a tap until its navigation has ended. It is shared by all options, so a tap on
   * another one is ignored meanwhile.
   */
  protected readonly isLeaving = signal(false);

  protected async signUpForSubscription(option: SubscriptionOption): Promise<void> {
    if (this.isLeaving()) return;
    this.isLeaving.set(true);
    const isBought = option.signUpType === SubscriptionSignUpType.PurchaseableThroughEvent;
    const { id, purchaseableThroughEventId: eventId } = option;
    // Needs both the type and an event id. A membership of that type without an event goes to the
    // sign-up by its own id, since there is no event page to open.
    const route =
      isBought && eventId ? ['subscription-info', 'event', eventId] : ['subscription-sign-up', id];
    // One page for the sign-up or event page about to open, plus those from here down to where the
    // visitor came from. With the booking directly below, that is 1 + 1 = 2.
    const state: SubscriptionSignUpState = {
      preventSignUpOthers: isBought,
      legacy: this.state.legacy,
      numberOfPagesToPop: 1 + pagesToLeave(this.routerService.trail, false),
    };
    await this.navController.navigateForward(['/', ...route], { state });
    // Going forward keeps this page in Ionic's stack, so it has to accept taps again for those who
    // come back.
    this.isLeaving.set(false);
  }
}
